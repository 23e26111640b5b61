import { day } from '../core/calendar.ts'
import { choiceIn } from '../wares/goods.ts'
import { stockOf, takeStock } from '../wares/stock.ts'
import type { Office } from '../office.ts'
import { move } from './moves.ts'
import { findOrder, goodsIn, isOpen } from './orders.ts'
import { caseDue } from './plans.ts'
import { returnAddress } from './staff.ts'
import { closeCase, type Case, type CaseKind, type CaseState, type CaseStep, type Order } from './state.ts'

export type StepName =
  | 'agree'
  | 'askBack'
  | 'refuse'
  | 'send'
  | 'takeBack'
  | 'resend'
  | 'payInstead'
  | 'refund'
  | 'accept'
  | 'withdraw'
  | 'support'
  | 'supportReturn'
  | 'giveBack'
  | 'uphold'

interface Step {
  by: CaseStep['by']
  /** Where it leads from each state, for each kind of case. */
  roads: Partial<Record<CaseKind, Partial<Record<CaseState, CaseState>>>>
  /** What the case is about from then on, where that changes. */
  kind?: CaseKind
  title: string
}

const forAll = (road: Partial<Record<CaseState, CaseState>>) => ({ refund: road, return: road, exchange: road })
const agreed = '商家同意了申请'
const supported = '平台客服支持买家的申请'

/** Everything that can happen in a case. */
const steps: Record<StepName, Step> = {
  agree: { by: 'merchant', roads: forAll({ asked: 'agreed' }), title: agreed },
  askBack: {
    by: 'merchant',
    roads: { refund: { asked: 'agreed' } },
    kind: 'return',
    title: agreed,
  },
  refuse: {
    by: 'merchant',
    roads: { ...forAll({ asked: 'refused' }), return: { asked: 'refused', returned: 'refused' } },
    title: '商家拒绝了申请',
  },
  // A buyer who mistyped the number enters it again.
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

/** Puts exchanged goods on the shelf, or takes them off again with a count below 0. */
function putBack(office: Office, order: Order, count: number) {
  const goods = goodsIn(office, order)
  if (goods) takeStock(office, goods, choiceIn(goods, order.choice), -count)
}

type Effect = (office: Office, order: Order, one: Case) => string | void

const judged: Effect = (_, __, one) => void (one.isJudged = true)

/** What comes with a step, besides the new state. Returns why it can't be done. */
const effects: Partial<Record<StepName, Effect>> = {
  refund: (office, order) => move(office, order, 'refund', 'merchant'),

  // Who has the goods back and doesn't pay has to tell customer service why.
  refuse(_, __, one) {
    if (one.isJudged) return '平台客服已作出决定'
    if (one.state === 'returned') one.calls++
  },

  // Exchanged goods go back on the shelf, and those that the buyer wants instead leave it.
  takeBack(office, order, { kind }) {
    if (kind === 'exchange') putBack(office, order, order.count)
  },
  resend(office, order, { wanted = '' }) {
    const goods = goodsIn(office, order)
    if (!goods) return '换货商品已下架'
    const attr = choiceIn(goods, wanted)
    if (stockOf(office, goods, attr) < order.count) return '换货商品库存不足'
    takeStock(office, goods, attr, order.count)
  },
  payInstead(office, order) {
    const problem = move(office, order, 'refund', 'merchant')
    // A refund puts on the shelf what is there already.
    if (!problem) putBack(office, order, -order.count)
    return problem
  },

  support: judged,
  supportReturn: judged,
  giveBack: judged,
  uphold: judged,
}

/** What a step brings along. */
export type Details = Partial<
  Pick<Case, 'parcel' | 'replacement' | 'returnTo' | 'isJudged'> & Pick<CaseStep, 'by' | 'facts' | 'pictures'>
>

/** Tells the buyer where to send the goods. If the shop has no address, the buyer keeps them and gets the money. */
function sendingBack(office: Office, order: Order, one: Case): CaseStep['facts'] {
  if (one.kind === 'refund') return []
  one.returnTo ??= returnAddress(office, order)
  if (one.returnTo) return [['退货地址', `${one.returnTo.name} ${one.returnTo.mobile} ${one.returnTo.address}`]]
  one.kind = 'refund'
  return [['说明', '商家没有退货地址，商品无需寄回，直接退款']]
}

/** Moves a case on. Returns why not when it can't, and then nothing has changed. */
export function step(office: Office, one: Case, name: StepName, details: Details = {}): string | undefined {
  const { by, roads, kind = one.kind, title } = steps[name]
  const to = roads[one.kind]?.[one.state]
  if (!to) return '售后状态已更新，请刷新后重试'
  const order = findOrder(office, one.order)!
  const problem = effects[name]?.(office, order, one)
  if (problem) return problem

  const { facts = [], pictures = [], by: actor = by, ...changes } = details
  Object.assign(one, changes, { kind, state: to })
  one.steps.push({
    by: actor,
    title,
    facts: to === 'agreed' ? [...sendingBack(office, order, one), ...facts] : facts,
    pictures,
    time: office.seconds(),
  })
  one.due = caseDue(office, order, one)
  // The order stood still meanwhile. Nobody is to be surprised by what the clock does next.
  if (order.due && !isOpen(one)) order.due = Math.max(order.due, office.seconds() + day)
  closeCase(one)
}
