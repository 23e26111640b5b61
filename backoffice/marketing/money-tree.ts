import { randomInt } from 'node:crypto'
import { userByUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { letOthersPlay } from './crowd.ts'
import { payPrize, playedToday, recommended, winsIn, winsOf } from './games.ts'

const shakesADay = 5
const mostWinners = 12

const rules = `1.每天可以摇${shakesADay}次，次日重新计算<br>2.摇一摇手机，摇钱树上的红包就会掉下来<br>3.红包金额随机，即时存入余额，可用于提现`

const shakesLeft = (office: Office, user: User) => Math.max(0, shakesADay - playedToday(office, 'tree', user))

/** A random prize of 10 to 200 cents. Small amounts are much more frequent. */
const randomPrize = () => Math.round(10 * 20 ** (randomInt(1001) / 1000))

/** Pays a prize; `undefined` if the user has no more shakes today. */
export const shakeTree = (office: Office, user: User) =>
  shakesLeft(office, user)
    ? payPrize(office, user, 'tree', { purse: 'money', amount: randomPrize(), name: '摇钱树红包' })
    : undefined

export const moneyTree = endpoints({
  'money_tree/index': ({ office, user, siteUrl }) => {
    letOthersPlay(office)
    const others = winsIn(office, 'tree').filter(({ uid }) => uid !== user?.uid)
    return ok({
      // Without these addresses the app shows its own pictures.
      imges: '',
      imgzhi: '',
      yonghu: others.slice(0, mostWinners).map(({ uid, amount, time }) => {
        const winner = userByUid(office, uid)!
        const minutes = Math.max(1, Math.round((office.seconds() - time) / 60))
        return { name: winner.username, img: absolute(siteUrl, winner.avatar), money: yuan(amount), rand_m: minutes }
      }),
      surplus: user ? shakesLeft(office, user) : shakesADay,
      num: shakesADay,
    })
  },

  'money_tree/rule': () => ok(rules),

  'money_tree/getusermoney': ({ office, user }) =>
    ok(user ? yuan(winsOf(office, 'tree', user).reduce((sum, { amount }) => sum + amount, 0)) : 0),

  'money_tree/qualification': ({ user }) => ok(user ? true : '登录后才能摇红包'),

  'money_tree/winning': forUser((call) => {
    const win = shakeTree(call.office, call.user)
    return win ? ok({ money: yuan(win.amount), goods: recommended(call) }) : refuse('次数已用完')
  }),
})
