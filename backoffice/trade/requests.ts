import { choiceIn, choiceText, priceOf } from '../wares/goods.ts'
import { price } from '../money.ts'
import type { Office } from '../office.ts'
import { kindWords } from './case-texts.ts'
import { step } from './cases.ts'
import { move } from './moves.ts'
import { caseOf, goodsIn, spent } from './orders.ts'
import { caseDue } from './plans.ts'
import { nextId, trade, type Case, type CaseStep, type Order } from './state.ts'

export interface Request extends Pick<Case, 'kind' | 'reason' | 'pictures' | 'wanted' | 'receiver'> {
  explanation: string
}

const otherPrice = '换货商品的价格须与原商品相同'

/** Why a buyer can't open a case about an order now; nothing when they can. */
function objection(office: Office, order: Order, { kind, wanted = '' }: Request): string | undefined {
  const goods = goodsIn(office, order)
  if (caseOf(office, order)) return '该订单已申请过售后'
  if (goods?.grants) return '礼包商品不支持退换'
  if (order.state === 'paid' || order.state === 'shipped') return kind === 'refund' ? undefined : '收到商品后才能退换货'
  if (order.state !== 'received' || order.source !== 'Z') return '该订单已不能申请售后'
  if (kind !== 'exchange' || !goods?.variants.length) return
  const attr = choiceIn(goods, wanted)
  if (!attr.length) return '请选择换货属性'
  // An exchange moves no money. What the buyer has paid may have been another price, such as that of a small shop.
  if (priceOf(goods, attr) !== priceOf(goods, choiceIn(goods, order.choice))) return otherPrice
}

/** The choice as orders tell it, in whatever order the buyer made it. */
function wantedIn(office: Office, order: Order, { wanted }: Request) {
  const goods = goodsIn(office, order)
  return (wanted && goods && choiceText(goods, choiceIn(goods, wanted))) || wanted
}

/** Opens a case. Returns why not when the order allows none. */
export function openCase(office: Office, order: Order, request: Request): string | undefined {
  const problem = objection(office, order, request)
  if (problem) return problem
  const { cases } = trade(office)
  const { explanation, ...asked } = { ...request, wanted: wantedIn(office, order, request) }
  const { kind, reason, pictures } = asked
  const money: [string, string][] = kind === 'exchange' ? [] : [['退款金额', `￥${price(spent(order))}`]]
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
  one.due = caseDue(office, order, one)
  cases.push(one)
  if (order.state !== 'paid' || !goodsIn(office, order)?.refundsAtOnce) return
  step(office, one, 'agree')
  step(office, one, 'refund')
}

/** Gives the money back for an order without being asked, and tells the buyer why. */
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
