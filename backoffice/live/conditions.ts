import { levels } from '../accounts/levels.ts'
import type { UserCall } from '../endpoints.ts'
import { reviewsOf } from '../mall/reviews.ts'
import { allGoodsIn, findStore, soldBy } from '../wares/shelves.ts'
import type { Store } from '../wares/stores.ts'
import { sum, yuan } from '../money.ts'
import { incomesOf } from '../trade/earnings.ts'
import { isValid, ordersOf, spent } from '../trade/orders.ts'
import { trade } from '../trade/state.ts'

/** A condition for becoming an anchor. */
interface Condition<About> {
  /** The app's names for the least value and for the user's present value. */
  name: string
  progress: 'praise' | 'volume' | 'commission' | 'finish'
  least: number
  lack: string
  reached: (call: UserCall, about: About) => number
}

const leastGrade = 1

const ofPeople: Condition<unknown>[] = [
  {
    name: 'anchor_finish',
    progress: 'finish',
    least: 10,
    lack: '完成订单数未达到要求',
    // Services, such as a membership or the robot, don't count.
    reached: ({ office, user }) =>
      ordersOf(office, user).filter(({ state, service }) => !service && (state === 'received' || state === 'done'))
        .length,
  },
  {
    name: 'anchor_commission',
    progress: 'commission',
    least: 50,
    lack: '累计结算预估佣金未达到要求',
    reached: ({ office, user }) =>
      yuan(sum(incomesOf(office, user).map(({ order, income }) => (order.state === 'done' ? income.amount : 0)))),
  },
]

const ofShops: Condition<Store>[] = [
  {
    name: 'shop_praise',
    progress: 'praise',
    least: 90,
    lack: '店铺好评率未达到要求',
    reached(call, shop) {
      const grades = allGoodsIn(call.office, shop).flatMap((goods) => reviewsOf(call, goods).map(({ grade }) => grade))
      // Without reviews the shop meets the condition.
      return grades.length ? Math.floor((grades.filter((grade) => grade > 3).length / grades.length) * 100) : 100
    },
  },
  {
    name: 'shop_volume',
    progress: 'volume',
    least: 50,
    lack: '店铺销量未达到要求',
    reached: ({ office }, shop) => soldBy(office, shop),
  },
  {
    name: 'shop_money',
    progress: 'commission',
    least: 1000,
    lack: '店铺销售额未达到要求',
    reached: ({ office }, { id }) =>
      yuan(
        sum(
          trade(office)
            .orders.filter((order) => order.store === id && order.state !== 'open' && isValid(order))
            .map(spent),
        ),
      ),
  },
]

/** The conditions for users or for shops, with the caller's present values. It is `undefined` if the shop is missing. */
function progress(call: UserCall, isShop: boolean) {
  if (!isShop) return ofPeople.map((one) => ({ ...one, value: one.reached(call, undefined) }))
  const shop = findStore(call.office, call.user.merchant?.mallStoreId)
  return shop && ofShops.map((one) => ({ ...one, value: one.reached(call, shop) }))
}

export function conditionsFor(call: UserCall, isShop: boolean) {
  const all = progress(call, isShop) ?? []
  return {
    condition: {
      shop_level: leastGrade,
      agentName: levels[leastGrade].name,
      ...Object.fromEntries(all.map(({ name, least }) => [name, least])),
    },
    finish: Object.fromEntries(all.map((one) => [one.progress, one.value])),
  }
}

/** Why the caller can't apply yet; `undefined` if they can. */
export function unmetCondition(call: UserCall, isShop: boolean): string | undefined {
  if (isShop && call.user.merchant?.status !== 1) return '店铺状态异常'
  if (call.user.grade < leastGrade) return '等级未达到要求'
  const all = progress(call, isShop)
  return all ? all.find(({ value, least }) => value < least)?.lack : '目前暂无店铺'
}
