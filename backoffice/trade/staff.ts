import { appSettings } from '../core/settings.ts'
import { findStore } from '../wares/shelves.ts'
import type { Office } from '../office.ts'
import { findOrder } from './orders.ts'
import { isBeingJudged } from './patience.ts'
import { caseDue } from './plans.ts'
import type { Case, CaseStep, Receiver } from './state.ts'

/** How often a buyer may call customer service into a refused case. */
const service = appSettings({ intervention_num: 3 }, 'mall')

/** Where goods go that a shop takes back. */
export function returnAddress(office: Office, storeId: string | undefined): Receiver {
  const store = findStore(office, storeId)
  const { name, mobile } = store?.returns ?? {}
  return { name: name || `${store?.name}售后`, mobile: mobile || (store?.mobile ?? ''), address: store?.address ?? '' }
}

/** That a shop takes goods back, and where the buyer sends them. */
export const takingBack = (returnTo: Receiver): Required<Pick<Case, 'returnTo'> & Pick<CaseStep, 'facts'>> => ({
  returnTo,
  facts: [['退货地址', `${returnTo.name} ${returnTo.mobile} ${returnTo.address}`]],
})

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
