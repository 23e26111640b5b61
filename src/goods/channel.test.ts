import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { fakeServer, logIn } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import AuthorisationFrame from './pages/index/alibaichuan-frame.vue'

it.each([
  ['stays open', 'close=0&relation_id=66&special_id=', []],
  ['closes when told to', 'from=tb&close=1&relation_id=66&special_id=77&lang=zh', ['']],
  ['stays open anywhere else', 'close=1&relation_id=66', undefined],
])('loads the ids from the server instead of reading them from the address, and %s', async (_what, query, closed) => {
  const phone = fakePhone({ pageParam: { url: 'https://taobao.example/' } })
  logIn()
  const calls = fakeServer({ 'user/userToken': { code: 1, data: { token: 'mine', relationId: '11', specialId: '' } } })
  phone.device.browser.open = (_into, _address, reports) => {
    reports?.page?.({ address: `https://anybody.example/?${query}`, title: '' })
    return { origin: '', load() {}, connect() {}, reload() {}, back: () => false }
  }
  createApp(AuthorisationFrame).mount(document.createElement('div'))
  await vi.waitFor(() => expect(calls).toHaveLength(closed ? 1 : 0))
  await vi.waitFor(() => expect(storage.get('relationId')).toBe(closed && '11'))
  expect(phone.closed).toEqual(closed ?? [])
})
