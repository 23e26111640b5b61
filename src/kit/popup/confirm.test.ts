import { expect, it } from 'vitest'
import { pagePath } from '@/core'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { confirm, confirmTwo, refuseTwo, type Question } from './confirm'

const ask = (type: string, more: Partial<Question> = {}): Question => ({ type, content: '', btn: [], ...more })

it.each<[string, Partial<Question>, { name: string; payload?: unknown }]>([
  ['inviteCodeNull', { data: 'A1B2C3' }, { name: 'inviteCodeNull', payload: 'A1B2C3' }],
  ['isCancelOrder', {}, { name: 'yesCancelOrder' }],
  ['isRefusedToRefund', {}, { name: 'yesRefusedToRefund' }],
  ['isMallOrderDele', { id: 7 }, { name: 'yesMallOrderDele', payload: 7 }],
  ['isGetTaoLiJin', { goodsId: '55' }, { name: 'yesGetTaoLiJin', payload: '55' }],
  ['isAffirmDeleteAddress', { addressid: 3 }, { name: 'yesAffirmDeleteAddress', payload: 3 }],
  ['isConfirmLogout', {}, { name: 'yesConfirmLogout' }],
  ['isMyShopGoods', {}, { name: 'isMyShopGoods' }],
  ['toString', {}, { name: 'toString' }],
])('%s answers the opener, and nobody else', (type, more, answer) => {
  const phone = fakePhone({ window: 'order' })
  confirm(ask(type, more))
  expect(phone.answers).toEqual([answer])
  expect(phone.events).toEqual([])
})

const record = { id: 9, title: `"]); alert('x')` }
const goods = { url: 'my_shop/shopGoodsDelete', parameterFrame: record, point: '删除' }

it.each<[string, Partial<Question>, [window: string, frame: string, name: string, ...args: unknown[]]]>([
  ['rouseMessage', { name: 'rouse' }, ['rouse', '', 'sendToMessage']],
  ['rouseBalance', { name: 'rouse' }, ['rouse', '', 'topUpHandle']],
  ['videoliveEnd', { name: 'room' }, ['', 'room', 'closeLive']],
  [
    'merchant-comment',
    { name: 'list0', index: 2, status: 1, id: 8 },
    ['', 'list0', 'pelDomodifyStateVux', 2, 1, 8, ''],
  ],
  ['changeGoodsmall', goods, ['', 'mystore-goods-manage-frame-mall', 'goodsmanage', record, goods.url, '删除']],
  ['changeGoodso2o', goods, ['', 'mystore-goods-manage-frame-o2o', 'goodsmanage', record, goods.url, '删除']],
])('%s calls a function where the opener said', (type, more, [window, frame, name, ...args]) => {
  const phone = fakePhone()
  confirm(ask(type, more))
  expect(phone.scripts).toEqual([{ window, frame, name, args }])
})

it('manages goods through no other endpoint', () => {
  const phone = fakePhone()
  confirm(ask('changeGoodsmall', { ...goods, url: 'user/cancel' }))
  expect(phone.scripts).toEqual([])
})

it('leads to the login of the robot, inside its window and from outside', () => {
  const inside = fakePhone({ window: 'robot-index' })
  confirm(ask('robotloginwx', { frameName: 'robot-circle-search' }))
  expect(inside.closed).toEqual(['robot-circle-search'])
  expect(inside.scripts).toEqual([{ window: 'robot-index', frame: '', name: 'footbtn', args: [0] }])

  const outside = fakePhone({ window: 'goods-details5' })
  confirm(ask('robotloginwx', { frameName: 'robot-circle-search' }))
  expect(outside.closed).toEqual([])
  expect(outside.opened).toMatchObject([{ name: 'robot-index', page: pagePath('robot/robot-index'), reload: true }])
})

it.each([
  ['robotOpening', 'robot-chongzhi', 'robot/robot-chongzhi'],
  ['isRegister', 'login-phone', 'login/reg-phone'],
])('%s opens a window', (type, name, route) => {
  const phone = fakePhone()
  confirm(ask(type))
  expect(phone.opened).toMatchObject([{ name, page: pagePath(route) }])
})

it.each([
  ['both coordinates', { lng: 120.2, lat: 30.3 }, { lng: 120.2, lat: 30.3 }],
  ['only one', { lng: 120.2 }, { lng: 1, lat: 2 }],
])('moves to the located city, with %s', (_, located, stored) => {
  const phone = fakePhone()
  storage.set('lng', 1)
  storage.set('lat', 2)
  confirmTwo(ask('city', { city: '杭州', ...located }))
  expect({ lng: storage.get('lng'), lat: storage.get('lat') }).toEqual(stored)
  expect(storage.get('cityName')).toBe('杭州')
  expect(phone.events).toEqual([{ name: 'city', payload: '杭州' }])
})

it('asks the opener for a login, and tells a refusal only where it counts', () => {
  const phone = fakePhone()
  confirmTwo(ask('bindQQ'))
  refuseTwo(ask('bindQQ'))
  refuseTwo(ask('isChangeAnchorType'))
  expect(phone.answers).toEqual([
    { name: 'goAuthilgin', payload: { login: 'qq' } },
    { name: 'noChangeAnchorType', payload: undefined },
  ])
})

it('says when WeChat is missing', async () => {
  const phone = fakePhone()
  phone.device.apps.open = async () => ({ ok: false, msg: 'Application not installed' })
  await confirmTwo(ask('share-wx'))
  expect(phone.toasts).toEqual(['未安装微信客户端'])
})
