/*
 * Runs a prize wheel: shows the prizes, the draws left and the user's wins, and lets a logged-in
 * user draw. A draw checks the allowance, picks a prize by its share, pays it and replies with its
 * position in `prizes`, which is also the order of `list`. Plays and wins are kept under the key
 * 'wheel', so it has to be the same wherever it is used here.
 */
import { randomInt } from 'node:crypto'
import { iconAddress } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import type { Purse } from '../trade/state.ts'
import { earnedToday, payPrize, playedToday, recommended, winsOf } from './games.ts'

interface Prize {
  name: string
  picture: string
  purse: Purse
  /**
   * In cents for money, so 18 is 0.18 yuan; otherwise in whole points.
   */
  amount: number
  /** The chance in per cent. */
  share: number
}

/** The prizes in their order on the wheel. */
export const prizes: Prize[] = [
  { name: '10积分', picture: 'coin', purse: 'points', amount: 10, share: 30 },
  { name: '0.18元红包', picture: 'red-envelope', purse: 'money', amount: 18, share: 24 },
  { name: '50积分', picture: 'glowing-star', purse: 'points', amount: 50, share: 9 },
  { name: '0.88元红包', picture: 'money-with-wings', purse: 'money', amount: 88, share: 8 },
  { name: '20积分', picture: 'four-leaf-clover', purse: 'points', amount: 20, share: 20 },
  { name: '8.88元红包', picture: 'money-bag', purse: 'money', amount: 888, share: 1 },
  { name: '100积分', picture: 'gem-stone', purse: 'points', amount: 100, share: 5 },
  { name: '1.88元红包', picture: 'wrapped-gift', purse: 'money', amount: 188, share: 3 },
]

const freeDraws = 3

const rules = `1.每天可免费抽奖${freeDraws}次，次日重新计算<br>2.分享邀请海报或邀请好友注册，当天可获得更多次数<br>3.红包即时存入余额，积分即时存入积分账户`

/**
 * These texts only inform the player. `earnedToday` counts the extra draws, so the numbers here
 * have to follow it.
 */
const tasks = [
  { title: '分享邀请海报', content: '每分享一次多抽1次，每天最多2次' },
  { title: '邀请好友注册', content: '每邀请一位，当天多抽2次' },
]

function drawPrize(): number {
  // The shares add up to 100, so `left` starts between 0 and 99. A 35 becomes 5 after the first
  // prize and -19 after the second, which wins. As the start is below the sum, a prize is always
  // found.
  let left = randomInt(prizes.reduce((sum, { share }) => sum + share, 0))
  return prizes.findIndex(({ share }) => (left -= share) < 0)
}

type Player = Parameters<typeof earnedToday>

/**
 * With 2 draws earned and 4 played, 3 + 2 - 4 leaves 1.
 */
const drawsLeft = (...[office, user]: Player) =>
  Math.max(0, freeDraws + earnedToday(office, user) - playedToday(office, 'wheel', user))

export const wheel = endpoints({
  'wheel_surf/index': (call) => {
    const { office, user, siteUrl } = call
    return ok({
      list: prizes.map(({ name, picture }) => ({ name, img: siteUrl + iconAddress(picture) })),
      chou: user ? drawsLeft(office, user) : 0,
      zige: user ? true : '登录后才能抽奖',
      content: rules,
      task: tasks,
      awards: user
        ? winsOf(office, 'wheel', user).map(({ id, uid, time, about }) => ({
            id,
            uid,
            username: user.username,
            prize: about.prize,
            create_time: time,
          }))
        : [],
      goods: recommended(call),
    })
  },

  'wheel_surf/prizeadd': forUser(({ office, user }) => {
    if (!drawsLeft(office, user)) return refuse('次数用完')
    const index = drawPrize()
    const { name, purse, amount } = prizes[index]
    payPrize(office, user, 'wheel', { purse, amount, name: '大转盘', about: { prize: name } })
    return ok(index)
  }),
})
