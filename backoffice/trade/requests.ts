import { choiceIn, choiceText, priceOf } from '../wares/goods.ts'
import { price } from '../money.ts'
import type { Office } from '../office.ts'
import { kindWords } from './case-texts.ts'
import { step } from './cases.ts'
import { move } from './moves.ts'
import { caseOf, goodsOfOrder, spent } from './orders.ts'
import { caseDue } from './plans.ts'
import { nextId, trade, type Case, type CaseStep, type Order } from './state.ts'

interface CaseRequest extends Pick<Case, 'kind' | 'reason' | 'pictures' | 'wanted' | 'receiver'> {
  explanation: string
}

const otherPrice = '换货商品的价格须与原商品相同'

/** Why the buyer can't open a case. `undefined` if they can. */
function objection(office: Office, order: Order, { kind, wanted = '' }: CaseRequest): string | undefined {
  const goods = goodsOfOrder(office, order)
  if (caseOf(office, order)) return '该订单已申请过售后'
  if (goods?.grants) return '礼包商品不支持退换'
  if (order.state === 'paid' || order.state === 'shipped') return kind === 'refund' ? undefined : '收到商品后才能退换货'
  if (order.state !== 'received' || order.source !== 'Z') return '该订单已不能申请售后'
  if (kind !== 'exchange' || !goods?.variants.length) return
  const attr = choiceIn(goods, wanted)
  if (!attr.length) return '请选择换货属性'
  // An exchange moves no money, so both choices need the same price. The prices of the shop count, not what was paid.
  if (priceOf(goods, attr) !== priceOf(goods, choiceIn(goods, order.choice))) return otherPrice
}

/** The wanted choice, written like the choices of orders. */
function wantedIn(office: Office, order: Order, { wanted }: CaseRequest) {
  const goods = goodsOfOrder(office, order)
  return (wanted && goods && choiceText(goods, choiceIn(goods, wanted))) || wanted
}

/** Opens a case. Returns the reason if that isn't possible. */
export function openCase(office: Office, order: Order, request: CaseRequest): string | undefined {
  const problem = objection(office, order, request)
  if (problem) return problem
  const { cases } = trade(office)
  const { explanation, ...asked } = { ...request, wanted: wantedIn(office, order, request) }
  const { kind, reason, pictures } = asked
  const money: [string, string][] = kind === 'exchange' ? [] : [['退款金额', `￥${price(spent(order))}`]]
  const time = office.seconds()
  const claim: Case = {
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
  claim.due = caseDue(office, order, claim)
  cases.push(claim)
  if (order.state !== 'paid' || !goodsOfOrder(office, order)?.refundsAtOnce) return
  step(office, claim, 'agree')
  step(office, claim, 'refund')
}

/** Refunds an order that nobody has complained about, and tells the buyer why. */
export function payBack(office: Office, order: Order, reason: string): string | undefined {
  const problem = move(office, order, 'refund', 'clock')
  if (problem) return problem
  const { cases } = trade(office)
  const time = office.seconds()
  const done: CaseStep = { by: 'service', title: '退款成功', facts: [['原因', reason]], pictures: [], time }
  cases.push({
    id: nextId(cases),
    order: order.id,
    kind: 'refund',
    state: 'done',
    reason,
    pictures: [],
    calls: 0,
    steps: [done],
    time,
  })
}
