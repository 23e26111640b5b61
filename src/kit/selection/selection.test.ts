import { expect, it } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { useSelection, type SelectionOptions } from './selection'

function open(options?: SelectionOptions) {
  const items = ref([1, 2, 3])
  const selection = effectScope().run(() =>
    useSelection(
      () => items.value,
      (id) => id,
      options,
    ),
  )!
  const change = async (now: number[]) => {
    items.value = now
    await nextTick()
    return [selection.ids.join(), selection.isAll]
  }
  return { selection, change }
}

it('forgets what has left the list, so that nobody deletes or buys what they no longer see', async () => {
  const { selection, change } = open()
  selection.toggle([3])
  selection.toggle([1])
  expect(await change([1, 2])).toEqual(['1', false])
  expect(await change([1, 2, 3])).toEqual(['1', false])
  expect(await change([1])).toEqual(['1', true])
})

it.each([
  { furtherPages: 'ticked', after: ['1,2,3,4', true] },
  { furtherPages: 'unticked', after: ['1,2,3', false] },
] as const)('means all pages by "全选" alone, with further ones $furtherPages', async ({ furtherPages, after }) => {
  const { selection, change } = open({ furtherPages })
  selection.toggle([1, 2, 3])
  expect(selection.isAll).toBe(false)
  selection.toggleAll()
  expect(selection.isAll).toBe(true)
  expect(await change([1, 2, 3, 4])).toEqual(after)
  selection.toggle([1])
  expect(selection.isAll).toBe(false)
})
