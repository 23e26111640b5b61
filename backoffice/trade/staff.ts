import { appSettings } from '../core/settings.ts'
import type { User } from '../accounts/users.ts'
import { fromAbove } from '../from-above.ts'
import { findStore } from '../wares/shelves.ts'
import type { Office } from '../office.ts'
import { findOrder, merchantOf } from './orders.ts'
import { isBeingJudged } from './patience.ts'
import { caseDue } from './plans.ts'
import type { Case, Order, Receiver } from './state.ts'

/** How often a buyer may call customer service into a refused case. */
const service = appSettings({ intervention_num: 3 }, 'mall')

/** Where a merchant's parcels come from: what they have entered for the courier. */
export const [senderOf, declareSender] = fromAbove(
  (_office: Office, _merchant: User): Partial<Pick<Receiver, 'mobile' | 'address'>> => ({}),
)

/** Where buyers send goods back to. `undefined` if the shop has no address. */
export function returnAddress(office: Office, order: Order): Receiver | undefined {
  const store = findStore(office, order.store)
  const merchant = merchantOf(office, order)
  const sender = merchant ? senderOf(office, merchant) : {}
  const address = sender.address || store?.address
  if (!store || !address) return
  const { name, mobile } = store.returns ?? {}
  return { name: name || `${store.name}售后`, mobile: mobile || store.mobile || (sender.mobile ?? ''), address }
}

/** Whether customer service can still help: once an order is settled, everybody has their part of the money. */
export function mayCallService(office: Office, one: Case): boolean {
  const most = service(office).intervention_num
  return one.state === 'refused' && (!most || one.calls < most) && findOrder(office, one.order)?.state !== 'done'
}

/** Asks customer service to look into a refused case. Returns why not when it won't. */
export function callService(office: Office, one: Case, explanation: string, pictures: string[]): string | undefined {
  if (isBeingJudged(one)) return '客服介入中,请等待处理结果！'
  if (!mayCallService(office, one)) return '该售后不能申请客服介入'
  one.calls++
  one.isJudged = false
  delete one.answer
  const facts: [string, string][] = [['说明', explanation]]
  one.steps.push({ by: 'buyer', title: '买家申请客服介入', facts, pictures, time: office.seconds() })
  one.due = caseDue(office, findOrder(office, one.order)!, one)
}
