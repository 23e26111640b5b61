import { day } from '../core/calendar.ts'
import { choiceIn } from '../wares/goods.ts'
import { stockOf, takeStock } from '../wares/stock.ts'
import type { Office } from '../office.ts'
import { move } from './moves.ts'
import { findOrder, goodsOfOrder, isOpen } from './orders.ts'
import { caseDue } from './plans.ts'
import { returnAddress } from './customer-service.ts'
import { closeCase, type Case, type CaseKind, type CaseState, type CaseStep, type Order } from './state.ts'

export type StepName =
  | 'agree'
  | 'askBack'
  | 'changeAddress'
  | 'refuse'
  | 'send'
  | 'takeBack'
  | 'resend'
  | 'payInstead'
  | 'refund'
  | 'accept'
  | 'withdraw'
  | 'use'
  | 'support'
  | 'supportReturn'
  | 'giveBack'
  | 'uphold'

interface Step {
  by: CaseStep['by']
  /** The next state, by kind and present state. The step isn't possible elsewhere. */
  roads: Partial<Record<CaseKind, Partial<Record<CaseState, CaseState>>>>
  /** The new kind of the case, if the step changes it. */
  kind?: CaseKind
  title: string
}

const forAll = (road: Partial<Record<CaseState, CaseState>>) => ({ refund: road, return: road, exchange: road })
const agreed = '商家同意了申请'
const supported = '平台客服支持买家的申请'

/** All steps of cases. */
const steps: Record<StepName, Step> = {
  agree: { by: 'merchant', roads: forAll({ asked: 'agreed' }), title: agreed },
  askBack: {
    by: 'merchant',
    roads: { refund: { asked: 'agreed' } },
    kind: 'return',
    title: agreed,
  },
  // The merchant has closed the account.
  changeAddress: {
    by: 'service',
    roads: { return: { agreed: 'agreed' }, exchange: { agreed: 'agreed' } },
    title: '原退货地址已失效',
  },
  refuse: {
    by: 'merchant',
    roads: { ...forAll({ asked: 'refused' }), return: { asked: 'refused', returned: 'refused' } },
    title: '商家拒绝了申请',
  },
  // The buyer may send the number again to correct it.
  send: {
    by: 'buyer',
    roads: { return: { agreed: 'sent', sent: 'sent' }, exchange: { agreed: 'sent', sent: 'sent' } },
    title: '买家已寄回商品',
  },
  takeBack: {
    by: 'merchant',
    roads: { return: { agreed: 'returned', sent: 'returned' }, exchange: { agreed: 'returned', sent: 'returned' } },
    title: '商家已收到退回的商品',
  },
  resend: { by: 'merchant', roads: { exchange: { returned: 'resent' } }, title: '商家已重新发货' },
  payInstead: {
    by: 'merchant',
    roads: { exchange: { returned: 'done' } },
    kind: 'return',
    title: '换货商品无法发出，已退款',
  },
  refund: { by: 'merchant', roads: { refund: { agreed: 'done' }, return: { returned: 'done' } }, title: '退款成功' },
  accept: { by: 'buyer', roads: { exchange: { resent: 'done' } }, title: '买家确认收货，换货完成' },
  withdraw: { by: 'buyer', roads: forAll({ asked: 'withdrawn', agreed: 'withdrawn' }), title: '买家撤销了申请' },
  // After a refused refund, the buyer can still use the voucher.
  use: { by: 'buyer', roads: { refund: { refused: 'withdrawn' } }, title: '买家已使用核销码' },

  support: { by: 'service', roads: forAll({ refused: 'agreed' }), title: supported },
  supportReturn: {
    by: 'service',
    roads: { refund: { refused: 'agreed' } },
    kind: 'return',
    title: supported,
  },
  giveBack: { by: 'service', roads: { return: { refused: 'returned' } }, title: supported },
  uphold: { by: 'service', roads: forAll({ refused: 'refused' }), title: '平台客服维持了商家的决定' },
}

/** Puts exchanged goods back on the shelf. A negative `count` takes them off. */
function putBack(office: Office, order: Order, count: number) {
  const goods = goodsOfOrder(office, order)
  if (goods) takeStock(office, goods, choiceIn(goods, order.choice), -count)
}

type Effect = (office: Office, order: Order, claim: Case) => string | void

const judged: Effect = (_, __, claim) => void (claim.isJudged = true)

/** The other effects of steps. An effect returns the reason if the step isn't possible. */
const effects: Partial<Record<StepName, Effect>> = {
  refund: (office, order) => move(office, order, 'refund', 'merchant'),

  changeAddress: (_, __, claim) => void delete claim.returnTo,

  // Customer service is called if the goods are back and the merchant refuses to pay. It is also called about unused vouchers:
  // the app has no button for that in the cases of local shops.
  refuse(_, { source, state }, claim) {
    if (claim.isJudged) return '平台客服已作出决定'
    if (claim.state === 'returned' || (source === 'O' && state === 'paid')) claim.calls++
  },

  // The returned goods go on the shelf, and those that the buyer wants instead leave it.
  takeBack(office, order, { kind }) {
    if (kind === 'exchange') putBack(office, order, order.count)
  },
  resend(office, order, { wanted = '' }) {
    const goods = goodsOfOrder(office, order)
    if (!goods) return '换货商品已下架'
    const attr = choiceIn(goods, wanted)
    if (stockOf(office, goods, attr) < order.count) return '换货商品库存不足'
    takeStock(office, goods, attr, order.count)
  },
  payInstead(office, order) {
    const problem = move(office, order, 'refund', 'merchant')
    // The refund has put them on the shelf a second time.
    if (!problem) putBack(office, order, -order.count)
    return problem
  },

  support: judged,
  supportReturn: judged,
  giveBack: judged,
  uphold: judged,
}

/** Details that the caller of a step adds to the case and to its history. */
export type Details = Partial<
  Pick<Case, 'parcel' | 'replacement' | 'returnTo' | 'isJudged'> & Pick<CaseStep, 'by' | 'facts' | 'pictures'>
>

/** The name of the address in the history of a case. */
export const addressFact = '退货地址'

/** Tells the buyer where to send the goods. If the shop has no address, the buyer keeps them and gets the money. */
function sendingBack(office: Office, order: Order, claim: Case): CaseStep['facts'] {
  if (claim.kind === 'refund') return []
  claim.returnTo ??= returnAddress(office, order)
  if (claim.returnTo)
    return [[addressFact, `${claim.returnTo.name} ${claim.returnTo.mobile} ${claim.returnTo.address}`]]
  claim.kind = 'refund'
  return [['说明', '商家没有退货地址，商品无需寄回，直接退款']]
}

/** Moves a case on. If that isn't possible, it changes nothing and returns the reason. */
export function step(office: Office, claim: Case, name: StepName, details: Details = {}): string | undefined {
  const { by, roads, kind = claim.kind, title } = steps[name]
  const to = roads[claim.kind]?.[claim.state]
  if (!to) return '售后状态已更新，请刷新后重试'
  const order = findOrder(office, claim.order)!
  const problem = effects[name]?.(office, order, claim)
  if (problem) return problem

  const { facts = [], pictures = [], by: actor = by, ...changes } = details
  Object.assign(claim, changes, { kind, state: to })
  claim.steps.push({
    by: actor,
    title,
    facts: to === 'agreed' ? [...sendingBack(office, order, claim), ...facts] : facts,
    pictures,
    time: office.seconds(),
  })
  claim.due = caseDue(office, order, claim)
  // The order waited for the case. The buyer gets at least a day before the clock moves the order on.
  if (order.due && !isOpen(claim)) order.due = Math.max(order.due, office.seconds() + day)
  closeCase(claim)
}
