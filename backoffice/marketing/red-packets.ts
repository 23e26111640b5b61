import { randomInt } from 'node:crypto'
import { userByUid, type User } from '../accounts/users.ts'
import { lastDays } from '../core/calendar.ts'
import { absolute } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { letOthersPlay } from './crowd.ts'
import { daysShown, earnedToday, payPrize, playedToday, winsIn, type Win } from './games.ts'

/** The packets of each day. Amounts are in cents. */
const packetsADay = [
  { hour: 8, name: '早安红包', title: '早上好，今天也要省着花', num: 12, prize: 1200 },
  { hour: 12, name: '午间红包', title: '恭喜发财，大吉大利', num: 8, prize: 1000 },
  { hour: 16, name: '下午茶红包', title: '喝杯茶，歇一歇', num: 15, prize: 1800 },
  { hour: 20, name: '晚安红包', title: '辛苦了，早点休息', num: 18, prize: 2800 },
]

const grabsADay = 2

const rules = `1.每天可免费抢${grabsADay}次红包<br>2.每分享一次邀请海报，当天多抢1次，最多2次<br>3.每邀请一位好友注册，当天多抢2次<br>4.抢到的红包即时存入钱包，可用于提现`

interface Packet {
  /** The app shows the name and also uses it as an id. */
  name: string
  title: string
  num: number
  prize: number
  /** Seconds. */
  time: number
  /** The shares that were taken, the latest first. */
  taken: Win[]
}

/** The packets of the last days, the latest first. */
function packets(office: Office): Packet[] {
  const now = office.seconds()
  const shares = winsIn(office, 'packet')
  return lastDays(office, daysShown)
    .flatMap((day) =>
      packetsADay.map(({ hour, name, ...packet }) => {
        const time = day.at(hour)
        const date = new Date(time * 1000)
        const named = `${date.getMonth() + 1}月${date.getDate()}日${name}`
        // The names don't have the year.
        const taken = shares.filter((share) => share.about.packet === named && share.time >= time)
        return { ...packet, name: named, time, taken }
      }),
    )
    .filter(({ time }) => time <= now)
    .sort((one, other) => other.time - one.time)
}

const shareOf = ({ taken }: Packet, { uid }: Pick<User, 'uid'>) => taken.find((share) => share.uid === uid)

/** How often a user may still grab today, for free and by shared posters and new friends. */
function grabsLeft(office: Office, user: User): [free: number, earned: number] {
  const played = playedToday(office, 'packet', user)
  const free = Math.max(0, grabsADay - played)
  return [free, Math.max(0, earnedToday(office, user) - Math.max(0, played - grabsADay))]
}

const mayGrab = (office: Office, user: User) => grabsLeft(office, user).some((count) => count > 0)

/** A random share in cents, at most about twice the average. The last share is all that is left. */
function nextShare({ num, prize, taken }: Packet): number {
  const shares = num - taken.length
  const money = taken.reduce((left, { amount }) => left - amount, prize)
  if (shares === 1) return money
  return randomInt(1, Math.max(2, Math.min(Math.floor((2 * money) / shares), money - shares + 1)))
}

const isFree = (packet: Packet, user: User) => packet.taken.length < packet.num && !shareOf(packet, user)

function grab(office: Office, user: User, packet: Packet) {
  if (!isFree(packet, user) || !mayGrab(office, user)) return
  const about = { packet: packet.name }
  packet.taken.unshift(
    payPrize(office, user, 'packet', { purse: 'money', amount: nextShare(packet), name: '抢红包', about }),
  )
}

export function grabNewest(office: Office, user: User) {
  const packet = packets(office).find((each) => isFree(each, user))
  if (packet) grab(office, user, packet)
}

function packetNamed({ office, fields }: Pick<UserCall, 'office' | 'fields'>) {
  letOthersPlay(office)
  return packets(office).find(({ name }) => name === fields.activity)
}

const status = (status: '0' | '2' | '3', msg = '') => ok({ status }, msg)

export const redPackets = endpoints({
  'rod_red_packet/qualification': ({ office, user }) => ok(user ? grabsLeft(office, user) : [0, 0]),

  'rod_red_packet/rule': () => ok({ text: rules }),

  'rod_red_packet/index': ({ office, user }) => {
    letOthersPlay(office)
    return ok({
      title: packets(office).map((packet) => ({
        activity_title: packet.name,
        title: packet.title,
        create_time: packet.time,
        num: packet.num,
        total: packet.taken.length,
        have: user && shareOf(packet, user) ? 1 : 0,
        record: packet.taken.slice(0, 5).map(({ uid }) => ({ username: userByUid(office, uid)?.username })),
      })),
    })
  },

  /** Tells the app what to open after a tap on a packet: a message, the packet's record, or the packet. */
  'rod_red_packet/inquire': (call) => {
    const { office, user } = call
    const packet = packetNamed(call)
    if (!user) return status('0', '登录后才能抢红包')
    if (!packet) return status('0', '红包已过期')
    if (!isFree(packet, user)) return status('2')
    return mayGrab(office, user) ? status('3') : status('0', '今天的次数用完了，邀请好友可以再抢')
  },

  /** Opens a packet. The user gets a share if there is one left. */
  'rod_red_packet/openred': forUser((call) => {
    const { office, user, siteUrl, fields } = call
    const packet = packetNamed(call)
    if (!packet) return refuse('红包已过期')
    const isFirst = Number(fields.page || 1) === 1
    if (isFirst) grab(office, user, packet)

    const record = ({ uid, amount, time }: Win) => {
      const { username, avatar } = userByUid(office, uid)!
      return { uid, username, avatar: absolute(siteUrl, avatar), create_time: time, money: yuan(amount) }
    }
    const best = Math.max(...packet.taken.map(({ amount }) => amount))
    const whole = {
      num: packet.num,
      total: packet.taken.length,
      prize: yuan(packet.prize),
      pai: packet.taken.find(({ amount }) => amount === best)?.uid,
    }
    const shares = page(packet.taken, fields, 10, (share) => ({ ...record(share), ...whole }))
    if (shares.code !== 1) return shares
    const own = shareOf(packet, user)
    return ok({ all: shares.data, ...(isFirst && own && { dan: record(own) }) })
  }),
})
