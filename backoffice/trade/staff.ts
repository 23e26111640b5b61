import { appSettings } from '../core/settings.ts'
import { findStore } from '../mall/shelves.ts'
import type { Office } from '../office.ts'
import { step, type Details, type StepName } from './cases.ts'
import { findOrder, merchantOf } from './orders.ts'
import type { Case, CaseState, Parcel, Receiver } from './state.ts'

/* What the operator's people do in after-sale cases: they answer for the shops that no merchant runs, and they judge. */

/** How often a buyer may call customer service into a refused case. */
const service = appSettings({ intervention_num: 3 }, 'mall')

const hour = 60 * 60
const day = 24 * hour

/** What they do where a case stands, and after how long. */
const duties: Partial<Record<CaseState, [name: (one: Case) => StepName | undefined, after: number]>> = {
  asked: [() => 'agree', hour],
  agreed: [({ kind }) => (kind === 'refund' ? 'refund' : undefined), hour],
  sent: [() => 'takeBack', 2 * day],
  returned: [({ kind }) => (kind === 'exchange' ? 'resend' : 'refund'), hour],
}

const isBeingJudged = ({ state, calls, isJudged }: Case) => state === 'refused' && calls > 0 && !isJudged

/** When they do the next thing in a case, in seconds; never when it is another's turn. */
export function staffDue(office: Office, one: Case): number | undefined {
  if (isBeingJudged(one)) return office.seconds() + day
  const [duty, after] = duties[one.state] ?? []
  // What they have decided they also carry out, should the merchant not do so.
  const isTheirs = duty?.(one) && (one.isJudged || !merchantOf(office, findOrder(office, one.order)!))
  return isTheirs ? office.seconds() + after! : undefined
}

/** Where goods go that a shop takes back. */
export function returnAddress(office: Office, storeId: string | undefined): Receiver {
  const store = findStore(office, storeId)
  const { name, mobile } = store?.returns ?? {}
  return { name: name || `${store?.name}售后`, mobile: mobile || (store?.mobile ?? ''), address: store?.address ?? '' }
}

/** That a shop takes goods back, and where the buyer sends them. */
export const takingBack = (returnTo: Receiver): Required<Pick<Details, 'returnTo' | 'facts'>> => ({
  returnTo,
  facts: [['退货地址', `${returnTo.name} ${returnTo.mobile} ${returnTo.address}`]],
})

/** A merchant who doesn't answer customer service is in the wrong. */
function judge(office: Office, one: Case) {
  const isRight = Boolean(one.answer)
  const isToSend = !isRight && one.kind !== 'refund' && !one.parcel
  const { facts = [], ...changes }: Details = isToSend
    ? takingBack(returnAddress(office, findOrder(office, one.order)!.store))
    : {}
  Object.assign(one, changes, { isJudged: true })
  if (!isRight) one.state = one.parcel ? 'returned' : 'agreed'
  one.due = staffDue(office, one)
  const title = isRight ? '平台客服维持了商家的决定' : '平台客服支持买家的申请'
  one.steps.push({ by: 'service', title, facts, pictures: [], time: office.seconds() })
}

/** Does what is due in a case. */
export function staffMoves(office: Office, one: Case) {
  if (isBeingJudged(one)) return judge(office, one)
  const name = duties[one.state]?.[0](one)
  one.due = undefined
  if (!name) return
  const { store, id } = findOrder(office, one.order)!
  const sent: Parcel = { courier: '顺丰速运', number: `SF2${id}00${one.id}`, sent: office.seconds() }
  step(office, one, name, {
    ...(name === 'agree' && one.kind !== 'refund' && takingBack(returnAddress(office, store))),
    ...(name === 'resend' && { replacement: sent }),
  })
}

/** Asks customer service to look into a refused case. Returns why not when it won't. */
export function callService(office: Office, one: Case, explanation: string, pictures: string[]): string | undefined {
  const most = service(office).intervention_num
  if (isBeingJudged(one)) return '客服介入中,请等待处理结果！'
  if (one.state !== 'refused' || (most && one.calls >= most)) return '该售后不能申请客服介入'
  one.calls++
  one.isJudged = false
  delete one.answer
  const facts: [string, string][] = [['说明', explanation]]
  one.steps.push({ by: 'buyer', title: '买家申请客服介入', facts, pictures, time: office.seconds() })
  one.due = staffDue(office, one)
}
