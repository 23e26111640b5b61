import { choiceText, type ShopLetter } from '../wares/goods.ts'
import type { Office } from '../office.ts'
import { pay } from '../partners/payment.ts'
import { step, type Details, type StepName } from './cases.ts'
import { move, type MoveName, type Party } from './moves.ts'
import { caseOf, goodsOfOrder, noteReview } from './orders.ts'
import { preparePayment } from './pay.ts'
import { openCase } from './requests.ts'
import type { CaseKind, Order } from './state.ts'

/* What happens to invented orders. The folder `past` uses these stories for the months before the first day. */

/** Something that a member without a phone does at a certain time. */
export interface TimedAction {
  /** Seconds. */
  time: number
  act: (office: Office) => void
}

/** One thing that happens to an order. */
type OrderAction = (office: Office, order: Order) => void

/** What happens to an order, and how many hours after it was placed. */
export type Story = [after: number, then: OrderAction][]

const moved =
  (name: MoveName, by: Party): OrderAction =>
  (office, order) =>
    void move(office, order, name, by)

export const payOrder: OrderAction = (office, order) => {
  const payment = preparePayment(office, [order], order.id % 3 ? 'wechat' : 'alipay')
  if (payment) pay(office, payment.alipay)
}

/** For an exchange: another choice at the same price, or else the same one. */
function wantedFor(office: Office, order: Order): string {
  const goods = goodsOfOrder(office, order)
  const others = goods?.variants.filter(({ stock, price }) => stock && price === order.sum.price) ?? []
  return others.map(({ attr }) => choiceText(goods!, attr)).find((text) => text !== order.choice) ?? order.choice
}

export const complaint =
  (kind: CaseKind, reason: string): OrderAction =>
  (office, order) => {
    const exchange = kind === 'exchange' && { wanted: wantedFor(office, order), receiver: order.receiver }
    void openCase(office, order, { kind, reason, pictures: [], explanation: '', ...exchange })
  }

/** A step in the case of the order, by buyer or merchant. */
const caseStep =
  (name: StepName, details?: (office: Office, order: Order) => Details): OrderAction =>
  (office, order) => {
    const claim = caseOf(office, order)
    if (claim) void step(office, claim, name, details?.(office, order))
  }

/** The text of the review came with the goods. Here the order is only marked as reviewed. */
const reviewed: OrderAction = (office, order) => {
  if (order.state === 'received' || order.state === 'done') noteReview(office, order)
}

export const ordered: Story = [[5 / 60, payOrder]]
export const shipped: Story = [...ordered, [4, moved('ship', 'merchant')]]
export const received: Story = [...shipped, [70, moved('receive', 'buyer')]]
export const used: Story = [...ordered, [30, moved('use', 'merchant')]]
const regretted: Story = [...ordered, [1, complaint('refund', '尺码拍错/不喜欢/效果差')]]
const sent = caseStep('send', (office, { id }) => ({
  parcel: { courier: '中通快递', number: `ZT60${id}7`, sent: office.seconds() },
}))
const disliked: Story = [...received, [90, complaint('return', '材料/面料与商品描述不符')], [100, sent]]

/** Orders at shops without a merchant. One of the stories is picked at random. */
export const stories: Record<ShopLetter, Story[]> = {
  Z: [received, received, received, received, shipped, regretted, disliked, []],
  O: [used, used, used, used, ordered, regretted],
}

const givenUp: Story = [
  ...ordered,
  [1, complaint('refund', '不想要了')],
  [2, caseStep('agree')],
  [3, caseStep('refund')],
]
const sentBack: Story = [
  ...received,
  [80, complaint('return', '与描述不符')],
  [82, caseStep('agree')],
  [100, sent],
  [140, caseStep('takeBack')],
  [141, caseStep('refund')],
]

const praised: Story = [...received, [80, reviewed]]
const eaten: Story = [...ordered, [2, moved('use', 'merchant')], [3, reviewed]]

/** Orders at the shops of a merchant, who answers the cases. */
export const merchantStories: Record<ShopLetter, Story[]> = {
  Z: [...Array<Story>(7).fill(received), ...Array<Story>(6).fill(praised), [], givenUp, sentBack],
  O: [...Array<Story>(6).fill(used), ...Array<Story>(6).fill(eaten), givenUp],
}
