/*
 * Drives `useCart` against a fake server that remembers amounts: `modifyAmount` writes to
 * `amounts`, and the next `index` call reads from it. Each test waits for the first load before it
 * touches a line, because `setCount` needs the counter that loading creates.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useCart } from './cart'

const line = (id: number, store_id: number) => ({ id, store_id, goods_price: '19.90', total_num: 1, stock: 9 })

function open(answers: Parameters<typeof fakeServer>[0] = {}) {
  fakePhone()
  const amounts = { 1: 1, 2: 1, 3: 1 } as Record<string, number>
  const calls = fakeServer({
    'o2o_mall_cart/index': () => ({
      code: 1,
      data: {
        data: [line(1, 7), line(2, 8), line(3, 7)].map((entry) => ({ ...entry, total_num: amounts[entry.id] })),
        store: [{ id: 8 }, { id: 7 }],
      },
    }),
    'o2o_mall_cart/modifyAmount'({ id, nums }) {
      amounts[id] = Number(nums)
      return { code: 1 }
    },
    ...answers,
  })
  // No component is set up here, so the scope owns the cart's computed values.
  return { calls, cart: effectScope().run(() => useCart(1))! }
}

it('selects lines, stores and the whole cart, and adds up the selected lines', async () => {
  const { cart } = open()
  await vi.waitFor(() => expect(cart.groups).toHaveLength(2))
  cart.selection.toggle(cart.groups[1].lines)
  expect([cart.ids(), cart.total, cart.selection.isAll]).toEqual(['1,3,', '39.80', false])
  cart.selection.toggleAll()
  expect([cart.ids(), cart.selection.isAll]).toEqual(['2,1,3,', true])
  cart.selection.toggleAll()
  expect([cart.ids(), cart.total]).toEqual(['', '0.00'])
})

it('shows a new number at once, and then the number from the server', async () => {
  const { cart, calls } = open()
  await vi.waitFor(() => expect(cart.state.lines).toHaveLength(3))
  const [first] = cart.state.lines
  for (const count of [2, 3, 2]) cart.setCount(first, count)
  // Loading replaces the line objects, so a different object shows that the reload is done.
  await vi.waitFor(() => expect(cart.state.lines[0]).not.toBe(first))
  expect(cart.state.lines[0].total_num).toBe(2)
  expect(calls.map(({ endpoint }) => endpoint.slice(14))).toEqual(['index', 'modifyAmount', 'index'])
})

it('restores the former number when the server refuses the new one', async () => {
  // This replaces the handler that writes to `amounts`, so the reload still reports 1.
  const { cart } = open({ 'o2o_mall_cart/modifyAmount': { code: 0, msg: '已达最大库存' } })
  await vi.waitFor(() => expect(cart.state.lines).toHaveLength(3))
  cart.setCount(cart.state.lines[0], 2)
  await vi.waitFor(() => expect(cart.state.lines[0].total_num).toBe(1))
})
