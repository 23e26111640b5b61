import type { Office } from '../office.ts'
import { catalogue, isBargain, type Goods } from './catalogue.ts'
import { card, type Reader } from './records.ts'
import { hash } from '../core/random.ts'

/** The hours at which a sale begins; each runs until the next one, the last until midnight. */
const startHours = [0, 8, 12, 16, 20]

/** The app derives the position of a slot from its id and counts from here. */
const firstId = 6

export interface Slot {
  id: number
  label: string
  /** Seconds. */
  start: number
  end: number
}

function hourOfToday(office: Office, hour: number): number {
  const day = new Date(office.now())
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour).getTime() / 1000
}

export const slots = (office: Office): Slot[] =>
  startHours.map((hour, index) => ({
    id: firstId + index,
    label: `${String(hour).padStart(2, '0')}:00`,
    start: hourOfToday(office, hour),
    end: hourOfToday(office, startHours[index + 1] ?? 24),
  }))

export const currentSlot = (office: Office): Slot => slots(office).findLast(({ start }) => start <= office.seconds())!

const bargains = catalogue.filter((goods) => goods.type === 'tb' && isBargain(goods))

/** The goods on sale in a slot. They have a large coupon, and change each day. */
export const goodsOfSlot = (slot: Slot): Goods[] => {
  const share = Math.floor(slot.start / 86_400) % 4
  return bargains.filter(({ id }) => {
    const number = hash(`sale ${id}`)
    return number % startHours.length === slot.id - firstId && (number >>> 8) % 4 === share
  })
}

export const saleCard = (reader: Reader, goods: Goods, slot: Slot) => ({
  ...card(reader, goods),
  start_time: slot.start,
  end_time: slot.end,
})
