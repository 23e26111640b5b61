import { levels } from '../accounts/levels.ts'
import { everInvitedBy, invitedBy, userByUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { day } from '../core/calendar.ts'
import { endpoints, forUser, ok, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { isWithin, periodNamed, type Period } from '../core/periods.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { expected } from '../trade/earnings.ts'
import { isPurchase, isValid } from '../trade/orders.ts'
import { trade } from '../trade/state.ts'

/** Everybody whom these users have invited, directly or through others. */
const invitedFurther = (office: Office, fans: User[]): User[] =>
  fans.flatMap((fan) => {
    const own = everInvitedBy(office, fan)
    return [...own, ...invitedFurther(office, own)]
  })

/**
 * A user's fans: those whom they have invited (`direct`), and those further down. `ever` has all of them and the closed
 * accounts.
 */
export function teamOf({ office, user }: Pick<UserCall, 'office' | 'user'>) {
  const isThere = ({ state }: User) => state !== 'cancelled'
  const direct = everInvitedBy(office, user)
  const further = invitedFurther(office, direct)
  return { direct: direct.filter(isThere), further: further.filter(isThere), ever: [...direct, ...further] }
}

const joinedIn = (fans: User[], period: Period) => fans.filter(({ joined }) => isWithin(joined, period))

/** How many valid purchases each user has paid in a period, by uid. */
export function ordersByUser(office: Office, period: Period = {}): Map<number, number> {
  const counts = new Map<number, number>()
  for (const order of trade(office).orders)
    if (isPurchase(order) && isValid(order) && isWithin(order.since.paid, period))
      counts.set(order.uid, (counts.get(order.uid) ?? 0) + 1)
  return counts
}

/** Whether a fan has registered on the web page of an invitation, and has never opened the app. */
const isMissing = ({ seen, joined }: User) => seen < joined

const newcomers = (office: Office, fans: User[]) =>
  Object.fromEntries(
    ['today', 'yesterday', 'month', 'lastmonth'].map((name) => [
      name,
      joinedIn(fans, periodNamed(office, name)).length,
    ]),
  )

/** The fans that a call asks for: 1 directly invited, 2 further down. */
const asked = (call: UserCall) => teamOf(call)[call.fields.type === '2' ? 'further' : 'direct']

const inviterFields = ({ office, user }: UserCall) => {
  const inviter = userByUid(office, user.inviter)
  return { username: inviter?.username ?? '', wchat: inviter?.wchat ?? '' }
}

/** The user's fans by number, the highest first. Those with 0 are left out. */
function ranking(call: UserCall, countOf: (fan: User) => number) {
  const { direct, further } = teamOf(call)
  const ranked = [...direct, ...further]
    .map((fan) => ({ fan, num: countOf(fan) }))
    .filter(({ num }) => num > 0)
    .sort((one, other) => other.num - one.num)
  return page(ranked, call.fields, 20, ({ fan: { username, avatar }, num }) => ({
    username,
    avatar: absolute(call.siteUrl, avatar),
    num,
  }))
}

const dateOf = (seconds: number) => new Date(seconds * 1000).toLocaleDateString('sv')

export const fans = endpoints({
  'user_fans/index': forUser((call) => {
    const { office, user, fields } = call
    const { direct, further } = teamOf(call)
    const chosen = fields.level === '1' ? further : direct
    const { today, month, lastmonth } = newcomers(office, chosen)
    const inviter = userByUid(office, user.inviter)
    return ok({
      directPush: direct.length,
      noDirectPush: further.length,
      user: { allCount: chosen.length, todayCount: today, monthCount: month, lastmonthCount: lastmonth },
      referrer: inviter ? 1 : 0,
      recommend: { name: inviter?.username ?? '' },
    })
  }),

  'user_fans/agentList': forUser((call) => {
    const { office, siteUrl, fields } = call
    const { direct, further } = teamOf(call)
    const wanted = joinedIn(fields.level === '1' ? further : direct, periodNamed(office, fields.time))
      .filter(
        ({ username, mobile }) => !fields.keyword || username.includes(fields.keyword) || mobile === fields.keyword,
      )
      .sort((one, other) => other.joined - one.joined)
    const orders = ordersByUser(office)
    const estimate = (fan: User, period: string) => yuan(expected(office, fan, periodNamed(office, period)))
    return page(wanted, fields, 20, (fan) => ({
      avatar: absolute(siteUrl, fan.avatar),
      name: fan.username,
      agent_name: levels[fan.grade].name,
      color: levels[fan.grade].color,
      time: dateOf(fan.joined),
      fans: invitedBy(office, fan).length,
      unionOrderCount: orders.get(fan.uid) ?? 0,
      toDayexpected: estimate(fan, 'today'),
      monthExpected: estimate(fan, 'month'),
      lastMonthAccount: estimate(fan, 'lastmonth'),
    }))
  }),

  /** For the commission mode with four fixed levels. */
  'user_fans_detailed/index': forUser((call) => {
    const counts = levels.map((_, grade) => asked(call).filter((fan) => fan.grade === grade).length)
    const [ordinary, member, agent, operator] = counts
    return ok({ ...inviterFields(call), ordinary, member, agent, operator })
  }),

  /** For the commission mode with any number of levels: rows of four. */
  'user_fans_detailed/index2': forUser((call) => {
    const fans = asked(call)
    const cells = levels.map(({ name }, grade) => ({ name, num: fans.filter((fan) => fan.grade === grade).length }))
    const lines = cells.flatMap((_, index) => (index % 4 ? [] : [cells.slice(index, index + 4)]))
    return ok({ ...inviterFields(call), tongjinum: fans.length, tongji: lines })
  }),

  'user_fans_detailed/timeSlotFans': forUser((call) => {
    const fans = asked(call)
    return ok({
      ...newcomers(call.office, fans),
      download: newcomers(
        call.office,
        fans.filter((fan) => !isMissing(fan)),
      ),
      nodownload: newcomers(call.office, fans.filter(isMissing)),
    })
  }),

  'user_fans_detailed/fansActive': forUser((call) => {
    const orders = ordersByUser(call.office)
    const lately = call.office.seconds() - 60 * day
    const kindOf = (fan: User) => {
      if (isMissing(fan)) return 'nosign'
      if (!orders.has(fan.uid)) return 'noissue'
      return fan.seen >= lately ? 'active' : 'noactive'
    }
    const counts = { nosign: 0, noissue: 0, active: 0, noactive: 0 }
    for (const fan of asked(call)) counts[kindOf(fan)]++
    return ok(counts)
  }),

  'user_fans_list/index': forUser((call) => {
    const orders = ordersByUser(call.office, periodNamed(call.office, call.fields.type))
    return ranking(call, ({ uid }) => orders.get(uid) ?? 0)
  }),

  'user_fans_list/FansInviteList': forUser((call) => {
    const period = periodNamed(call.office, call.fields.type)
    return ranking(call, (fan) => joinedIn(invitedBy(call.office, fan), period).length)
  }),
})
