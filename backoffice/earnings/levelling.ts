import { levels } from '../accounts/levels.ts'
import { lastingGrade, rise, riseFor } from '../accounts/grades.ts'
import { absolute, bannerAddress } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { yuan } from '../money.ts'
import { own } from '../own.ts'
import { selfRunGoods } from '../wares/self-run.ts'
import { expected } from '../trade/earnings.ts'
import { isValid } from '../trade/orders.ts'
import { service } from '../trade/services.ts'
import { trade } from '../trade/state.ts'
import { till } from '../trade/till.ts'
import { ordersByUser, teamOf } from './fans.ts'
import { formerPrice, upgradeOffers, rightsOf, rightsPicture, durations, type UpgradeOffer } from './upgrade-offers.ts'

/** The app's numbers for the result of `leve_up/upgrade`. */
const outcomes = { toPay: 1, risen: 2, inReview: 4 }

const daysOfMonth = 31

const upgrade = service('upgrade', 'U', (office, user, { grade, months }: { grade: number; months?: number }) => {
  // The member may have reached the level for free before the payment came. Then they are refunded.
  if (lastingGrade(office, user) >= grade) return false
  return months ? riseFor(office, user, grade, months * daysOfMonth) : rise(office, user, grade)
})

/** Whether a user can still reach this level, or extend it if they have bought it. */
const isOpenTo = ({ office, user }: UserCall, { grade }: UpgradeOffer) =>
  grade >= user.grade && grade > lastingGrade(office, user)

const offerIn = ({ fields }: UserCall) => upgradeOffers.find(({ id }) => id === Number(fields.id))

/** The user's progress towards the conditions of a level. */
function progressOf(call: UserCall, { grade }: UpgradeOffer) {
  const { office, user } = call
  const counts = ordersByUser(office)
  const { direct, further, ever } = teamOf(call)
  const [near, far] = [direct, further].map((fans) => fans.filter(({ uid }) => counts.has(uid)))
  const risen = (fans: typeof near) => fans.filter((fan) => fan.grade >= grade - 1).length
  const team = new Set(ever.map(({ uid }) => uid))
  const inMall = trade(office).orders.filter(
    (order) => order.source === 'Z' && order.since.paid && isValid(order) && team.has(order.uid),
  )
  return {
    fans: { zhi: near.length, zhigrade: risen(near), fei: far.length, feigrade: risen(far) },
    results: {
      team: [...team].reduce((all, uid) => all + (counts.get(uid) ?? 0), 0),
      personage: expected(office, user),
      volume: inMall.reduce((all, { sum }) => all + sum.goods - sum.coupon, 0),
    },
  }
}

const meets = <T extends Record<string, number>>(done: T, asked?: T) =>
  asked !== undefined && Object.entries(asked).every(([name, least]) => done[name] >= least)

const alreadyThere = ({ user }: UserCall) => `您已是${levels[user.grade].name}`

const sale = till(upgrade, (call) => {
  const { user, fields } = call
  const offer = offerIn(call)
  const price = offer && own(offer.prices, fields.type)
  if (!price) return '该权益已下架'
  if (user.upgradeInReview) return '审核中无法升级'
  if (!isOpenTo(call, offer)) return alreadyThere(call)
  const { name, months } = durations[fields.type]
  const title = `付费升级 - ${levels[offer.grade].name}${name}`
  return { title, price, data: { grade: offer.grade, months } }
})

export const levelling = endpoints({
  /** The levels that a user can still reach. At the top the list has the highest level alone. */
  'leve_up/levelData': forUser((call) => {
    const { user, siteUrl, fields } = call
    const offers = upgradeOffers.filter(({ isMall }) => isMall === (fields.ismall === '1'))
    const ahead = offers.filter((offer) => isOpenTo(call, offer))
    return ok({
      setting: (ahead.length ? ahead : offers.slice(-1)).map(({ id, grade }) => ({
        id,
        grade,
        name: levels[grade].name,
      })),
      user: {
        avatar: absolute(siteUrl, user.avatar),
        username: user.username,
        levelName: levels[user.grade].name,
      },
    })
  }),

  'leve_up/getCateDetail': forUser((call) => {
    const offer = offerIn(call)
    if (!offer) return refuse('等级不存在')
    const { grade, fans, results, prices } = offer
    const done = progressOf(call, offer)
    const below = levels[grade - 1].name
    const ways = isOpenTo(call, offer) ? 1 : 0
    const inYuan = (amounts: typeof results) => ({ ...amounts, volume: yuan(amounts.volume) })
    const byDuration = (priceOf: (duration: string) => number | undefined) =>
      Object.fromEntries(Object.keys(prices).map((duration) => [duration, yuan(priceOf(duration) ?? 0)]))
    return ok({
      rule: {
        // Members who have the level see its advantages without conditions.
        condition: { one: ways, two: ways, three: ways },
        one: fans,
        two: { ...inYuan(results), personage: yuan(results.personage) },
        three: byDuration((duration) => prices[duration]),
        former: byDuration((duration) => formerPrice(offer, duration)),
        prompt: ways ? '付款后立即生效，到期后恢复原等级；达成任一升级条件可免费升级' : alreadyThere(call),
        content: rightsOf(grade),
      },
      info: {
        one: { ...done.fans, zhigradename: below, feigradename: below },
        two: { ...inYuan(done.results), total: yuan(done.results.personage) },
      },
      right_image: absolute(call.siteUrl, bannerAddress({ ...rightsPicture(grade), width: 1030, height: 360 })),
      is_mall_buyupgrade: selfRunGoods.some(({ grants }) => grants === grade) ? 2 : 1,
    })
  }),

  'leve_up/upgrade': forUser((call) => {
    const { office, user } = call
    const offer = offerIn(call)
    if (!offer) return refuse('等级不存在')
    if (user.upgradeInReview) return ok({ status: outcomes.inReview })
    if (!isOpenTo(call, offer)) return refuse(alreadyThere(call))
    const done = progressOf(call, offer)
    if (!meets(done.fans, offer.fans) && !meets(done.results, offer.results)) return ok({ status: outcomes.toPay })
    rise(office, user, offer.grade, 'achieved')
    return ok({ status: outcomes.risen })
  }),

  'leve_up/wxOrderPayment': sale.wechat,
  'leve_up/alipayOrderPayment': sale.alipay,
})
