import { expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { showOnceLoaded } from './start-layers'

it.each([
  ['home', 'an advert', []],
  ['user', undefined, [{ name: 'pelDocloseHomeLayerVux', args: ['layer-ad'] }]],
])('greets late only on the tab where it began: %s', async (tab, seen, closing) => {
  const phone = fakePhone({ frame: 'layer-ad' })
  storage.set('lastRootFrame', 'home')
  const coming = Promise.resolve('an advert')
  const shown = showOnceLoaded(coming)
  storage.set('lastRootFrame', tab)
  await coming
  expect(shown.value).toBe(seen)
  expect(phone.scripts).toMatchObject(closing)
})
