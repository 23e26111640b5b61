/*
 * Runs `buy` and `share` against a fake phone and a fake server, and checks which windows open,
 * what they receive and when the popup closes. A fresh phone and a logged-in user come first,
 * because both functions return early without a login. The tests then set the server's answer,
 * call the function and read what the phone recorded.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { fakeServer, logIn } from '@/core/testing'
import { buy, share } from './buying'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  phone = fakePhone({ window: 'goods-details5' })
  logIn()
})

/**
 * In floating point, 0.2 + 0.1 gives 0.30000000000000004. `buy` adds the two amounts in cents,
 * which gives the '0.30' expected below.
 */
const chosen = (type: string) => ({
  card: { type, id: 5, goods_sign: 'sign' },
  goods: { coupon_price: 0.2, goods_url: 'https://goods.example', coupon_url: 'https://coupon.example' },
  commission: 0.1,
})

const answer = (data: unknown) => fakeServer({ 'goods_details/getBuyLink': { code: 1, msg: '', data } })

const link = "https://shop.example/5?name=it's"

it.each([
  ['pdd', { mobile_short_url: link, authorization: 1 }, '拼多多领券', { goodsSign: 'sign' }],
  ['vip', { noEvokeUrl: link }, '唯品会', {}],
  ['mgj', link, '蘑菇街', {}],
  ['suning', link, '苏宁', { goodsUrl: 'https://goods.example', couponUrl: 'https://coupon.example' }],
])("shows the user's gain, then opens the page of %s", async (type, data, title, fields) => {
  const calls = answer(data)
  await buy(chosen(type))
  // `openWeb` doesn't await the window that it opens, so `buy` may return before the second entry
  // is there.
  await vi.waitFor(() => expect(phone.opened).toHaveLength(2))
  expect(phone.opened).toMatchObject([
    { name: 'layer-gotaobao', pageParam: { type, total: '0.30' } },
    { name: 'url', pageParam: { url: link, type, title } },
  ])
  expect(calls[0].fields).toMatchObject({ goodsid: '5', apitype: type, ...fields })
  expect(phone.closed).toEqual([])
  // For these platforms a successful `buy` leaves the popup open. The callback given to
  // `whenCovered` closes it after this event.
  phone.tell('viewdisappear')
  await vi.waitFor(() => expect(phone.closed).toEqual(['layer-gotaobao']))
})

it('shows no commission for an order that may earn none', async () => {
  answer(link)
  await buy({ ...chosen('mgj'), isCompared: true })
  expect(phone.opened[0]).toMatchObject({ pageParam: { commission: 0, coupon_price: 0.2, total: '0.20' } })
})

it.each([
  [true, ['layer-gotaobao']],
  [false, ['layer-gotaobao', 'url']],
])("opens the link in JD's app, installed: %s", async (ok, opened) => {
  answer(link)
  // With `ok: false` the app didn't open, so `openJd` falls back to the web page, the second
  // window.
  const open = vi.fn(async () => (ok ? { ok } : { ok, msg: '' }) as { ok: true })
  phone.device.apps.open = open
  await buy(chosen('jd'))
  await vi.waitFor(() => expect(phone.opened.map(({ name }) => name)).toEqual(opened))
  // JD's app expects the link between single quotes, so a quote within the link is escaped.
  expect(open).toHaveBeenCalledWith(expect.stringContaining("'url':'https://shop.example/5?name=it%27s','sourceType'"))
})

it('shows a toast and closes the popup when there is no link', async () => {
  // The refused reply carries an address too, which must not be opened.
  fakeServer({ 'goods_details/getBuyLink': { code: 0, msg: '', data: 'https://refused.example' } })
  await buy(chosen('vip'))
  expect(phone.toasts).toEqual(['获取转链失败'])
  expect(phone.closed).toEqual(['layer-gotaobao'])
  expect(phone.opened).toHaveLength(1)
})

it.each([
  [1, 'goods-share'],
  [0, 'url'],
])('shares PDD goods only if PDD knows the user as a promoter: %s', async (authorization, window) => {
  // With 0 the link itself is opened, so that the user can register, and the share page stays
  // shut.
  answer({ mobile_short_url: link, authorization })
  await share(chosen('pdd'))
  await vi.waitFor(() => expect(phone.opened).toMatchObject([{ name: window }]))
})
