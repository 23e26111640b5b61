/*
 * Checks how footprints are grouped by day and how the day boxes and the selection of single
 * footprints follow each other. Each test starts from three footprints on two days, with the days
 * interleaved.
 */
import { expect, it } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { useSelection } from '@/kit'
import { byDay, useDayBoxes, type Footprint } from './days'

const print = (id: number, day_time: number): Footprint => ({ id, day_time, goods_id: id })

function open() {
  const prints = ref([print(1, 20), print(2, 10), print(3, 20)])
  const days = () => byDay(prints.value)
  // The scope gives the watchers of `useDayBoxes` an owner, as no component is mounted here.
  const { selection, boxes } = effectScope().run(() => {
    const selection = useSelection(
      () => prints.value,
      ({ id }) => id,
      { furtherPages: 'ticked' },
    )
    return { selection, boxes: useDayBoxes(days, selection) }
  })!
  const state = async () => {
    // The watchers run after the change that triggers them, so the boxes are right only after a
    // tick.
    await nextTick()
    return [
      selection.ids.join(),
      selection.isAll,
      days()
        .filter(boxes.has)
        .map(({ time }) => time),
    ]
  }
  return { prints, days, selection, boxes, state }
}

it('groups footprints by day, even if other days lie between them', () => {
  expect(
    open()
      .days()
      .map(({ time, prints }) => [time, prints.map(({ id }) => id)]),
  ).toEqual([
    [20, [1, 3]],
    [10, [2]],
  ])
})

it('ticks single days or all footprints, and with all of them also those of later pages', async () => {
  const { prints, days, selection, boxes, state } = open()
  boxes.toggle(days()[0])
  expect(await state()).toEqual(['1,3', false, [20]])
  boxes.toggle(days()[1])
  // The ids stand in the order of ticking. Though every footprint is ticked, `isAll` stays false
  // until `toggleAll`.
  expect(await state()).toEqual(['1,3,2', false, [20, 10]])

  selection.toggleAll()
  prints.value = [...prints.value, print(4, 5)]
  expect(await state()).toEqual(['1,2,3,4', true, [20, 10, 5]])
  // Unticking day 20 takes out 1 and 3 and ends `isAll`, but the other boxes stay ticked.
  boxes.toggle(days()[0])
  expect(await state()).toEqual(['2,4', false, [10, 5]])
  selection.clear()
  expect(await state()).toEqual(['', false, []])
})
