import { expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDoIsGengHuanVux, relocate } from './place'

it.each([
  ['both coordinates', { lng: 120.2, lat: 30.3 }, { lng: 120.2, lat: 30.3 }],
  ['only one', { lng: 120.2 }, { lng: 1, lat: 2 }],
])('moves to the located city, with %s', async (_, located, stored) => {
  const phone = fakePhone()
  storage.set('lng', 1)
  storage.set('lat', 2)
  const offered = pelDoIsGengHuanVux('杭州', located)
  phone.answer('yes')
  await offered
  expect({ lng: storage.get('lng'), lat: storage.get('lat') }).toEqual(stored)
  expect(storage.get('cityName')).toBe('杭州')
  expect(phone.events).toEqual([{ name: 'city', payload: '杭州' }])
})

it('stays in the chosen city when the user says so, and asks nothing there', async () => {
  const phone = fakePhone()
  storage.set('cityName', '北京')
  const offered = pelDoIsGengHuanVux('杭州', { lng: 120.2, lat: 30.3 })
  phone.answer()
  await offered
  await pelDoIsGengHuanVux('北京市', { lng: 116.4, lat: 39.9 })
  expect(phone.opened).toHaveLength(1)
  expect(storage.get('cityName')).toBe('北京')
  expect(phone.events).toEqual([])
})

it('moves to where the phone is when the user asks for that, and forgets its place when it is not to be found', async () => {
  const phone = fakePhone()
  const { location } = phone.device
  location.enabled = () => true
  location.locate = async () => ({ status: true, lon: 120.2, lat: 30.3 })
  location.addressOf = async () => ({ status: true, city: '杭州市' }) as never
  await relocate()
  await relocate()
  expect(phone.events).toEqual([{ name: 'city', payload: '杭州' }])
  expect([storage.get('cityName'), storage.get('lng'), storage.get('lat')]).toEqual(['杭州', 120.2, 30.3])

  location.enabled = () => false
  await relocate()
  expect([storage.get('cityName'), storage.get('lng'), storage.get('lat')]).toEqual(['杭州', '', ''])
  expect(phone.toasts).toEqual(['重新定位成功', '重新定位成功', '获取当前位置失败,定位权限未打开'])
})
