/*
 * Follows `MaterialPage` from a failed load of its categories through an empty answer to a
 * category with goods. The fake `materials` hands out one prepared answer per call, so the order
 * of the steps matters. Both pages share the same list and the same record of requests.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { createList, type GoodsRecord } from '@/core'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import MaterialPage, { type Material } from './MaterialPage.vue'

beforeEach(() => void fakePhone())

test('a topic without categories is empty, and one that failed to load can be loaded again', async () => {
  const calls = fakeServer({ goods: { code: 1, data: [{ goods_id: 1, title: 'a cup', shop_type: 'C' }] } })
  const answers: (Material[] | undefined)[] = [undefined, [], [{ material_id: 7, name: 'cups' }]]
  const materials = vi.fn(() => Promise.resolve(answers.shift()))
  const list = createList<GoodsRecord>({ url: 'goods', start: 'call' })
  const draw = () => {
    const root = document.createElement('main')
    createApp(MaterialPage, { look: 'hot', special: 'couponlive', list, materials }).mount(root)
    return root
  }

  const page = draw()
  await vi.waitFor(() => expect(page.textContent).toContain('刷新一下'))
  // The button calls `materials` again, which takes the second answer, the empty list.
  page.querySelector<HTMLElement>('footer button')!.click()
  await vi.waitFor(() => expect(page.textContent).toContain('暂无商品'))
  // Without a category the goods aren't requested at all.
  expect(calls).toEqual([])

  const other = draw()
  await vi.waitFor(() => expect(other.textContent).toContain('a cup'))
  // The number 7 of the category reaches the server as text.
  expect(calls[0].fields).toMatchObject({ material_id: '7', page: '1' })
})
