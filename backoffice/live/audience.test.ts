/*
 * Checks a live room from the side of a phone that has joined its group: what the phone hears, and
 * which sales are credited to the broadcast. `watched` sets up the room, and each test then acts
 * through endpoints, through `Audience` or through a ban. The messages heard are compared with the
 * orders recorded, so announcements and sales must agree.
 */
import { expect, it } from 'vitest'
import { dice } from '../core/random.ts'
import { cartOf } from '../mall/cart.ts'
import { choiceText } from '../wares/goods.ts'
import { findMallGoods } from '../wares/shelves.ts'
import { price } from '../money.ts'
import { phoneAt } from '../testing.ts'
import { ordersOf } from '../trade/orders.ts'
import { payOrder } from '../trade/stories.ts'
import { Audience } from './audience.ts'
import { goOnAir, groupOf, salesOf } from './lives.ts'
import { banAnchor } from './reports.ts'
import { answerTo } from './small-talk.ts'

const goodsId = '901031'
/**
 * The `type` numbers of the messages in a room. They have to match what the senders put into their
 * JSON, since `of` filters by them.
 */
const kinds = { came: 1, bought: 2, inCart: 3, viewer: 6, banned: 9 }

/** A broadcast, a phone that watches it, and the messages that this phone gets. */
function watched() {
  const phone = phoneAt(undefined, '13800000004')
  const { office, user } = phone
  const anchor = '8010'
  const live = goOnAir(office, {
    anchor,
    title: '试播',
    img: '',
    tag: 5,
    goods: ['901011', goodsId],
    explained: goodsId,
  })
  const heard: { type: number; text: string }[] = []
  const hear = ({ text }: { text: string }) => heard.push(JSON.parse(text))
  // Joins under the uid of a real user. Without such a member `Audience` takes the room for
  // unwatched, and its turns only send guests away.
  const leave = office.groups.join(groupOf(anchor), { user: String(user.uid), hear })
  const of = (type: number) => heard.filter((message) => message.type === type).map(({ text }) => text)
  return {
    phone,
    office,
    user,
    anchor,
    live,
    leave,
    of,
    // Lines and orders keep the broadcast's id as text, while `live.id` is a number.
    sales: () => salesOf(office, ({ record }) => record === String(live.id)),
  }
}

it('credits a live room with goods that viewers put into the cart and buy, and announces both there', async () => {
  const { phone, office, user, anchor, live, of, sales } = watched()
  const goods = findMallGoods(office, 'Z', goodsId)!
  const attr = goods.variants[0]?.attr ?? []
  const fields = { goodsid: goodsId, attr: JSON.stringify(attr), type: '1', anchor_id: anchor, recordId: live.id }
  // Another anchor, who hasn't shown these goods, gets no credit.
  await phone.get('o2o_details/addShopCart', { ...fields, anchor_id: '8001' })
  // The goods are in the cart all the same; only the credit is missing.
  expect(cartOf(office, user, 'Z')).toMatchObject([{ live: undefined }])
  expect(await phone.get('o2o_details/addShopCart', fields)).toMatchObject({ code: 1 })
  // Exactly one message: the uncredited attempt before wasn't announced. The number is the place
  // in the broadcast's goods, where `goodsId` is second.
  expect(of(kinds.inCart)).toEqual(['许知远 把2号商品加入了购物车'])

  const [line] = cartOf(office, user, 'Z')
  const order = { good_id: goodsId, good_num: 1, goods_attr: choiceText(goods, attr), goods_price: price(goods.price) }
  // The order is sent as flat form fields, such as `orderData[0][good_id]`.
  const ordered = await phone.post('mall_order_settlement/pay', {
    ...Object.fromEntries(Object.entries(order).map(([name, value]) => [`orderData[0][${name}]`, value])),
    goodsId: line.id,
    address_man: '许知远',
    address_mobile: '13800000004',
    address_site: '杭州',
  })
  expect(ordered).toMatchObject({ code: 1 })
  // Set before the payment, which is why the purchase is announced without the name that the cart
  // message still had.
  user.privacy = '2'
  payOrder(office, ordersOf(office, user)[0])
  expect(of(kinds.bought)).toEqual(['匿名用户 买了2号商品'])
  expect(sales().orders).toBe(1)
})

it('has invented viewers who talk and buy, as long as a phone is in the room', () => {
  const { office, live, leave, of, sales } = watched()
  // Turns are called directly, without the pauses of `gatherAudiences`, and the dice start from a
  // fixed word instead of the time.
  const audience = new Audience(office, live, dice('evening'))
  for (let turn = 0; turn < 200; turn++) audience.turn()
  expect(of(kinds.came).length).toBeGreaterThan(5)
  // `#` and `￥` are placeholders that have to be filled in before a line reaches the room.
  expect(of(kinds.viewer).join()).not.toMatch(/[#￥]/)
  expect(sales().orders).toBe(of(kinds.bought).length)
  expect(sales().orders).toBeGreaterThan(3)

  // Now only guests are left. The next turn makes them all leave, and the group ends with its last
  // member.
  leave()
  audience.turn()
  expect(office.groups.usersIn(groupOf(live.anchor))).toEqual([])
})

// `answerTo` returns the raw line, so the price is still the placeholder `￥` here. It is filled in
// only when the host speaks.
it.each([
  ['这个多少钱', /￥元/],
  ['大概什么时候能发货啊', /仓库/],
  ['这个箱子能上飞机吗？', /详情页/],
  ['哈哈哈', /谢谢支持/],
])('answers a comment of a viewer: %s', (comment, answer) => expect(answerTo(comment, 5)).toMatch(answer))

it('takes one report from each viewer, and keeps the room of a banned anchor closed', async () => {
  const { phone, office, anchor, of } = watched()
  const report = () => phone.post('anchor_user/inform', { aid: anchor, type: '3|2', intro: '一直在卖别人的直播录像' })
  expect(await report()).toMatchObject({ code: 1 })
  expect(await report()).toMatchObject({ code: 0, msg: '您已举报过该主播' })

  banAnchor(office, anchor)
  expect(of(kinds.banned)).toHaveLength(1)
  // A second phone at the same office, so that it meets the ban made above.
  const host = phoneAt(office, '13800000003')
  expect((await phone.post('anchor_user/LiveDetails', { id: anchor })).data.status).toBe(2)
  expect(await host.post('anchor_user/addAnchorLog', { aid: anchor })).toMatchObject({ msg: '主播状态异常' })
})
