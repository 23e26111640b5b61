import { appSettings } from '../core/settings.ts'
import type { User } from '../accounts/users.ts'
import { fromAbove } from '../from-above.ts'
import { findStore } from '../wares/shelves.ts'
import type { Office } from '../office.ts'
import { findOrder, isBeingJudged, merchantOf } from './orders.ts'
import { caseDue } from './plans.ts'
import type { Case, Order, Receiver } from './state.ts'

/** How often a buyer may call customer service about one case. 0 means any number. */
const service = appSettings({ intervention_num: 3 }, 'mall')

/** The sender of a merchant's parcels, from the merchant's settings. The folder `merchant` declares it. */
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

/** Whether the buyer can still call customer service. Once the order is done, the money has been paid out. */
function mayCallService(office: Office, claim: Case): boolean {
  const most = service(office).intervention_num
  return claim.state === 'refused' && (!most || claim.calls < most) && findOrder(office, claim.order)?.state !== 'done'
}

/** Calls customer service about a refusal. Returns the reason if that isn't possible. */
export function callService(office: Office, claim: Case, explanation: string, pictures: string[]): string | undefined {
  if (isBeingJudged(claim)) return '客服介入中,请等待处理结果！'
  if (!mayCallService(office, claim)) return '该售后不能申请客服介入'
  claim.calls++
  claim.isJudged = false
  delete claim.answer
  const facts: [string, string][] = [['说明', explanation]]
  claim.steps.push({ by: 'buyer', title: '买家申请客服介入', facts, pictures, time: office.seconds() })
  claim.due = caseDue(office, findOrder(office, claim.order)!, claim)
}
