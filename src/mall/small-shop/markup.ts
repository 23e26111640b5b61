import { fromCents, setting, toCents, type Value } from '@/core'

/** The highest markup in per cent. 0 means that there is no limit. */
export const highestMarkup = () => Number(setting().xiaodian?.dian_bai) || 0

/** The markup on a price in yuan. It is rounded to the cent, as on the server. */
export const markupOn = (price: Value | undefined, percent: Value) =>
  fromCents(Math.round((toCents(price) * (Number(percent) || 0)) / 100))

/** Adds up amounts in yuan. */
export const sum = (...amounts: (Value | undefined)[]) =>
  fromCents(amounts.reduce<number>((cents, amount) => cents + toCents(amount), 0))

/**
 * Why a typed markup isn't allowed. `undefined` if it is: whole numbers from 1 to 100 up to the limit, and an empty
 * text.
 */
export function refusalOf(typed: string, highest: number): string | undefined {
  if (!typed) return
  if (!/^([1-9]\d?|100)$/.test(typed)) return `设置百分比超过${highest}%`
  if (highest && Number(typed) > highest) return `设置百分比不能超过${highest}%`
}

/** The digits and the first point of a typed text: "-12.5.3" gives "12.53". */
export const numberIn = (typed: string) => typed.replace(/[^\d.]/g, '').replace(/(\..*)\./g, '$1')
