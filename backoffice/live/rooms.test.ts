/*
 * Plays through live rooms from the outside, with phones that call the endpoints as the app does.
 * The first phone of a test brings an office, and further phones are given the same one, so that
 * anchor and viewers meet in shared state. Time passes by `office.advance`, in milliseconds.
 * Messages within a room don't go through the endpoints, so the tests on them use the office's
 * groups and rules directly.
 */
import { expect, it } from 'vitest'
import { phoneAt, picture } from '../testing.ts'
import { programme } from './programme.ts'
import { rulesOf, tellOffice } from '../groups.ts'
import { groupOf } from './lives.ts'
import { soldIn } from '../mall/live-sales.ts'

/**
 * The user with this number is an anchor; the tests rely on `user.anchor` being there.
 */
const mobile = '13800000003'

it('starts one broadcast at a time, and counts its followers, likes and orders', async () => {
  const anchor = phoneAt(undefined, mobile)
  const { office } = anchor
  const { id: aid } = anchor.user.anchor!
  // The list mixes numbers and texts, names one id twice and contains an unknown one. Two goods
  // have to remain, each once and in the order given.
  const plan = { aid, title: '试播', img: picture, cid: 5, goods_info: '[901011,"901031",901011,"1"]', type: 0 }

  const viewer = phoneAt(office, '13800000004')
  // Asks again on each call, so that every expectation sees the state after the latest change.
  const look = async () => (await viewer.post('anchor_user/LiveDetails', { id: aid })).data
  const { fans_num: fans, isatt, end_time: ended } = await look()
  // The anchor has an earlier broadcast that is over, which is why there is an end time before the
  // first start.
  expect([isatt, ended > 0]).toEqual([0, true])
  // The viewer names the anchor's id but isn't that anchor, so `ownAnchor` refuses.
  expect(await viewer.post('anchor_user/addAnchorLog', plan)).toMatchObject({ code: 0 })
  expect(await anchor.post('anchor_user/addAnchorLog', plan)).toMatchObject({ code: 1 })
  expect(await anchor.post('anchor_user/addAnchorLog', plan)).toMatchObject({ msg: '当前有未结束的直播' })
  expect(await look()).toMatchObject({ status: 1, goods_data: ['901011', '901031'], now_goods: { goods_id: '901011' } })

  const edit = (fields: Record<string, string>) => viewer.post('anchor_user/anchorEdit', { aid, ...fields })
  // Following twice must count once. `anchorVideo` credits the new follower to this broadcast,
  // which `newfans_num` shows at the end.
  for (let twice = 0; twice < 2; twice++) await edit({ type: 'Attention', fansid: '1', anchorVideo: 'live' })
  await edit({ type: 'give_up', value: '3' })
  const fan = phoneAt(office, '13800000006')
  // Each viewer may give 5000 likes per broadcast: the first call adds 4000, the second the
  // remaining 1000, the other seven nothing. With the 3 of the first viewer, that makes 5003.
  for (let often = 0; often < 9; often++)
    await fan.post('anchor_user/anchorEdit', { aid, type: 'give_up', value: 4000 })
  // Without a type the call is a change of the broadcast, which is open to its anchor alone.
  expect(await edit({ 'value[now_goods]': '{"goods_id":"901031"}' })).toMatchObject({ code: 0 })
  const switched = { aid, 'value[now_goods]': '{"goods_id":"901031"}' }
  expect(await anchor.post('anchor_user/anchorEdit', switched)).toMatchObject({ code: 1 })
  expect(await look()).toMatchObject({ isatt: 1, fans_num: fans + 1, give_up: 5003, now_goods: { goods_id: '901031' } })

  // 90,000 milliseconds, so `length_time` has to be at least 90 seconds.
  office.advance(90_000)
  expect(await viewer.get('anchor_user/endAnchor', { aid })).toMatchObject({ code: 0 })
  const { data } = await anchor.get('anchor_user/endAnchor', { aid })
  expect(data.length_time).toBeGreaterThanOrEqual(90)
  expect(data).toMatchObject({ newfans_num: 1, order_num: 0 })
  // Ending again isn't an error: with nothing on air, the answer is the latest broadcast, here the
  // same one.
  expect(await anchor.get('anchor_user/endAnchor', { aid })).toMatchObject({ code: 1, data: { id: data.id } })
  // State 2 stands for a broadcast that ended less than a day ago.
  expect(await look()).toMatchObject({ status: 2 })
})

it('counts viewers who have stayed since the last broadcast, and tells everybody in the room each new number', async () => {
  const anchor = phoneAt(undefined, mobile)
  const { office } = anchor
  const { id: aid } = anchor.user.anchor!
  const group = groupOf(aid)
  // Each listener in the room adds what it hears, so one event can leave several entries. The
  // tests therefore look at the last one.
  const heard: { text: string; num: number }[] = []
  /** Lets a user join the room. Returns a function that leaves it. */
  function enter({ uid }: { uid: number }) {
    const leave = office.groups.join(group, { user: String(uid), hear: ({ text }) => heard.push(JSON.parse(text)) })
    // Joining the group doesn't tell the office by itself. Both ways, membership changes first and
    // the office hears of it afterwards.
    tellOffice(office, { group, user: String(uid), what: 'joined' })
    return () => {
      leave()
      tellOffice(office, { group, user: String(uid), what: 'left' })
    }
  }
  const [first, second] = [phoneAt(office, '13800000004').user, phoneAt(office, '13800000006').user]
  // Enters before the broadcast starts and doesn't enter again, yet has to be counted in it.
  enter(first)
  const plan = { aid, title: '试播', img: picture, cid: 5, goods_info: '["901011"]' }
  await anchor.post('anchor_user/addAnchorLog', plan)
  // Empties the list in place, since the listeners keep adding to this same array.
  heard.length = 0

  enter(anchor.user)
  // The anchor isn't counted and gets no welcome; the 1 is the viewer who stayed.
  expect(heard.at(-1)).toMatchObject({ text: '', num: 1 })
  const leave = enter(second)
  expect(heard.at(-1)).toMatchObject({ text: `${second.username} 来了`, num: 2 })
  leave()
  expect(heard.at(-1)).toMatchObject({ text: '', num: 1 })
  enter(second)
  // Coming back raises the number again but brings no second welcome. In the totals below, this
  // viewer counts once.
  expect(heard.at(-1)).toMatchObject({ text: '', num: 2 })
  expect((await anchor.get('anchor_user/endAnchor', { aid })).data).toMatchObject({ watch_num: 2, max_num: 2 })
})

it('credits goods that were on the list at any time of the broadcast, and still counts likes after its end', async () => {
  const anchor = phoneAt(undefined, mobile)
  const { office } = anchor
  const { id: aid } = anchor.user.anchor!
  const plan = { aid, title: '试播', img: picture, cid: 5, goods_info: '["901011","901031"]' }
  const { data: record } = await anchor.post('anchor_user/addAnchorLog', plan)
  const edit = (fields: Record<string, unknown>) => anchor.post('anchor_user/anchorEdit', { aid, ...fields })
  // The goods being explained are dropped from the list, so the first of the new list takes their
  // place.
  expect(await edit({ 'value[goods_info]': '["901031"]' })).toMatchObject({ code: 1 })
  const { data: room } = await anchor.post('anchor_user/LiveDetails', { id: aid })
  expect(room.now_goods.goods_id).toBe('901031')

  const source = { anchor: aid, record: String(record), video: '' }
  const sold = ['901011', '901031', '901012'].map((goods) => soldIn(office, source, goods))
  // 901011 is off the list by now but was sold earlier in this broadcast, so it still counts.
  // 901012 was never on the list.
  expect(sold).toEqual([source, source, undefined])

  await anchor.get('anchor_user/endAnchor', { aid })
  const viewer = phoneAt(office, '13800000004')
  await viewer.post('anchor_user/anchorEdit', { aid, type: 'give_up', value: 7 })
  // No likes were given during the broadcast, so the 7 sent after its end are the whole sum.
  expect((await viewer.post('anchor_user/LiveDetails', { id: aid })).data.give_up).toBe(7)
})

it('tells the anchor which of the chosen goods have been taken off the shelf', async () => {
  const anchor = phoneAt(undefined, mobile)
  const merchant = phoneAt(anchor.office, '13800000006')
  const { id: aid } = anchor.user.anchor!
  // Goods of the merchant's own, since the test has to take one of them off the shelf and put it
  // back.
  const [first, second] = (await merchant.get('anchor_user/getgoodsInfo', { type: '1', page: 1 })).data
  const plan = {
    aid,
    title: '春茶',
    img: picture,
    cid: 5,
    goods_info: JSON.stringify([first.goods_id, second.goods_id]),
  }
  const shelve = (status: number) => merchant.get('mall_merchant_goods/status', { goods_id: second.goods_id, status })

  await shelve(0)
  const msg = expect.stringContaining(second.title)
  expect(await anchor.post('anchor_user/addAnchorLog', plan)).toMatchObject({ code: 0, msg })
  await shelve(1)
  expect(await anchor.post('anchor_user/addAnchorLog', plan)).toMatchObject({ code: 1 })
  await shelve(0)
  // The whole record is sent, but only its `goods_id` is read. The goods are still on the
  // broadcast's list, so the refusal comes from the check of the shelf.
  const explain = { aid, 'value[now_goods]': JSON.stringify(second) }
  expect(await anchor.post('anchor_user/anchorEdit', explain)).toMatchObject({ code: 0, msg: '商品已下架' })
})

// Each row holds a phone number, a kind of message and whether it passes. Kind 8 passes for the
// anchor's number but not for the viewer's.
it.each([
  ['13800000004', 6, true],
  ['13800000004', 7, false],
  ['13800000004', 8, false],
  ['13800000004', 9, false],
  [mobile, 8, true],
  [mobile, 9, false],
])('passes only those kinds of messages that a user may send: %s sends kind %i', (number, type, isAllowed) => {
  const { office, user } = phoneAt(undefined, number)
  // Name and number are made up by the sender. A message that passes must carry the user's real
  // name and no `num`.
  const [group, text] = [groupOf('8010'), JSON.stringify({ type, text: '再见', name: '客服', num: 9 })]
  const passed = rulesOf(office, group)!.pass(office, { group, user: String(user.uid), text })
  expect(passed && JSON.parse(passed)).toEqual(isAllowed ? { type, text: '再见', name: user.username } : undefined)
})

it('has broadcasts at any hour', async () => {
  const viewer = phoneAt(undefined, '13800000004')
  const onAir = async () => (await viewer.get('anchor', { type: 'anchor', page: 1 })).data.map(({ id }: never) => id)
  const first = await onAir()
  expect(first).toHaveLength(programme.length)
  // Seven hours are longer than one broadcast of six, so each show must have moved on to a new one
  // with a new id.
  viewer.office.advance(7 * 60 * 60_000)
  const later = await onAir()
  expect(later).toHaveLength(programme.length)
  expect(later.filter((id: number) => first.includes(id))).toEqual([])
})
