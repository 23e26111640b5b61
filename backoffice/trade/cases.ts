import { choiceIn } from '../mall/goods.ts'
import { stockOf, takeStock } from '../mall/stock.ts'
import { price } from '../money.ts'
import type { Office } from '../office.ts'
import { kindWords } from './case-texts.ts'
import { move } from './moves.ts'
import { caseOf, findOrder, goodsIn, isOpen, rest } from './orders.ts'
import { staffDue } from './staff.ts'
import { nextId, trade, type Case, type CaseKind, type CaseState, type CaseStep, type Order } from './state.ts'

const day = 24 * 60 * 60

export type StepName = 'agree' | 'refuse' | 'send' | 'takeBack' | 'resend' | 'refund' | 'accept' | 'withdraw'

interface Step {
  by: CaseStep['by']
  /** Where it leads from each state, for each kind of case. */
  roads: Partial<Record<CaseKind, Partial<Record<CaseState, CaseState>>>>
  title: string
}

/** Everything that can happen in a case. */
const steps: Record<StepName, Step> = {
  agree: {
    by: 'merchant',
    roads: { refund: { asked: 'agreed' }, return: { asked: 'agreed' }, exchange: { asked: 'agreed' } },
    title: '商家同意了申请',
  },
  refuse: {
    by: 'merchant',
    roads: {
      refund: { asked: 'refused' },
      return: { asked: 'refused', returned: 'refused' },
      exchange: { asked: 'refused' },
    },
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
  refund: { by: 'merchant', roads: { refund: { agreed: 'done' }, return: { returned: 'done' } }, title: '退款成功' },
  accept: { by: 'buyer', roads: { exchange: { resent: 'done' } }, title: '买家确认收货，换货完成' },
  withdraw: {
    by: 'buyer',
    roads: { refund: { asked: 'withdrawn', agreed: 'withdrawn' } },
    title: '买家撤销了申请',
  },
}

/** What comes with a step, besides the new state. Returns why it can't be done. */
const effects: Partial<Record<StepName, (office: Office, order: Order, one: Case) => string | undefined>> = {
  refund: (office, order) => move(office, order, 'refund', 'merchant'),

  // Exchanged goods go back on the shelf, and those that the buyer wants instead leave it.
  takeBack(office, order, { kind }) {
    const goods = goodsIn(office, order)
    if (kind === 'exchange' && goods) takeStock(office, goods, choiceIn(goods, order.choice), -order.count)
    return undefined
  },
  resend(office, order, { wanted = '' }) {
    const goods = goodsIn(office, order)
    if (!goods) return undefined
    const attr = choiceIn(goods, wanted)
    if (stockOf(office, goods, attr) < order.count) return '换货商品库存不足'
    takeStock(office, goods, attr, order.count)
  },
}

/** What a step brings along. */
export type Details = Partial<Pick<Case, 'parcel' | 'replacement' | 'returnTo'> & Pick<CaseStep, 'facts' | 'pictures'>>

/** Moves a case on. Returns why not when it can't, and then nothing has changed. */
export function step(office: Office, one: Case, name: StepName, details: Details = {}): string | undefined {
  const { by, roads, title } = steps[name]
  const to = roads[one.kind]?.[one.state]
  if (!to) return '售后状态已更新，请刷新后重试'
  const order = findOrder(office, one.order)!
  const problem = effects[name]?.(office, order, one)
  if (problem) return problem

  const { facts = [], pictures = [], ...changes } = details
  Object.assign(one, changes, { state: to })
  one.steps.push({ by, title, facts, pictures, time: office.seconds() })
  one.due = staffDue(office, one)
  // The order stood still meanwhile. Nobody is to be surprised by what the clock does next.
  if (order.due && !isOpen(one)) order.due = Math.max(order.due, office.seconds() + day)
}

export interface Request extends Pick<Case, 'kind' | 'reason' | 'pictures' | 'wanted' | 'receiver'> {
  explanation: string
}

/** Why a buyer can't open a case about an order now; nothing when they can. */
function objection(office: Office, order: Order, { kind, wanted = '' }: Request): string | undefined {
  const goods = goodsIn(office, order)
  if (caseOf(office, order)) return '该订单已申请过售后'
  if (goods?.grants) return '礼包商品不支持退换'
  if (order.state === 'paid' || order.state === 'shipped') return kind === 'refund' ? undefined : '收到商品后才能退换货'
  if (order.state !== 'received' || order.source !== 'Z') return '该订单已不能申请售后'
  if (kind === 'exchange' && goods?.variants.length && !choiceIn(goods, wanted).length) return '请选择换货属性'
}

/** Opens a case. Returns why not when the order allows none. */
export function openCase(office: Office, order: Order, request: Request): string | undefined {
  const problem = objection(office, order, request)
  if (problem) return problem
  const { cases } = trade(office)
  const { explanation, ...asked } = request
  const { kind, reason, pictures } = asked
  const money: [string, string][] = kind === 'exchange' ? [] : [['退款金额', `￥${price(rest(order.sum))}`]]
  const time = office.seconds()
  const one: Case = {
    id: nextId(cases),
    order: order.id,
    ...asked,
    state: 'asked',
    calls: 0,
    steps: [
      {
        by: 'buyer',
        title: `买家申请${kindWords[kind]}`,
        facts: [['原因', reason], ...money, ['说明', explanation || '无']],
        pictures,
        time,
      },
    ],
    time,
  }
  one.due = staffDue(office, one)
  cases.push(one)
  if (order.state !== 'paid' || !goodsIn(office, order)?.refundsAtOnce) return
  step(office, one, 'agree')
  step(office, one, 'refund')
}
