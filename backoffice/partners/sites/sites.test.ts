import { expect, it } from 'vitest'
import { phoneAt } from '../../testing.ts'
import { Office } from '../../office.ts'
import { points } from '../../trade/books.ts'
import { pay, received } from '../payment.ts'

const start = () => phoneAt(new Office(), '13800000001')

const choose = (fields: Record<string, string>) => ({ method: 'POST', body: new URLSearchParams(fields) })

it('takes the price of the partner, and the money only once', async () => {
  const { office, request, post } = start()
  const before = received(office)
  const placed = await request('/partners/fuel/offers/0', choose({ choice: '1' }))
  const order = placed.headers.get('location')!.split('/').at(-1)
  const first = await post('outside_pay/getzhiInfo', { order, total_amount: '0.01' })
  const second = await post('outside_pay/getwxInfo', { order })
  expect(pay(office, first.data)).toBe(true)
  pay(office, JSON.stringify(second.data))
  expect(received(office) - before).toBe(26400)
  expect(await post('outside_pay/getwxInfo', { order })).toMatchObject({ code: 0, msg: '订单不存在或已支付' })
})

it('gives points for an app that was loaded, once, and to the user of the wall alone', async () => {
  const { office, user, request, post } = start()
  const { data: wall } = await post('douyou/juxiangGetUrl')
  const claim = () => request(wall, choose({ app: 'com.paopao.game' }))
  const before = points(office, user)
  await claim()
  expect(points(office, user)).toBe(before)
  await request(`${wall}/com.paopao.game.apk`)
  await claim()
  await claim()
  expect(points(office, user)).toBe(before + 300)
  expect((await request(wall.replace(`/${user.uid}-`, '/1002-'))).status).toBe(403)

  const { data: onIphone } = await post('douyou/juxiangGetUrl', { type: 1 })
  expect(await (await request(onIphone)).text()).not.toContain('.apk')
  await request(`${onIphone}/com.caipu.cook/store`)
  await request(onIphone, choose({ app: 'com.caipu.cook' }))
  expect(points(office, user)).toBe(before + 400)
})

it('lets nobody in whose link the app has not signed', async () => {
  const { request } = start()
  const path = '/partners/food/api/classify?machineCode=1&agentId=880012&timestamp=1&sign='
  expect((await request(path)).status).toBe(403)
  expect((await request('/partners/tasks/channel?phone=13800000001&channel=xiaolu&signature=')).status).toBe(403)
})

it('gives pages an origin of their own, but never that of the app', async () => {
  const { request } = start()
  const rule = async (address: string) => (await request(address)).headers.get('content-security-policy')
  expect(await rule('http://127.0.0.1:8080/partners/fuel')).toMatch(/^sandbox (?!.*same-origin)/)
  expect(await rule('http://partners.localhost:8080/partners/fuel')).toBeNull()
})
