import { fromCents, setting, toCents, type Value } from '@/core'

/** The highest markup in per cent; 0 where there is none. */
export const highestMarkup = () => Number(setting().xiaodian?.dian_bai) || 0

/** What so many per cent add to a price, to the cent, as the server reckons it. */
export const markupOn = (price: Value | undefined, percent: Value) =>
  fromCents(Math.round((toCents(price) * (Number(percent) || 0)) / 100))

/** Amounts of money added up. */
export const sum = (...amounts: (Value | undefined)[]) =>
  fromCents(amounts.reduce<number>((cents, amount) => cents + toCents(amount), 0))

/** Why a typed markup can't be taken; nothing when it can. Only whole numbers up to 100 can, and no markup at all. */
export function refusalOf(typed: string, highest: number): string | undefined {
  if (!typed) return
  if (!/^([1-9]\d?|100)$/.test(typed)) return `设置百分比超过${highest}%`
  if (highest && Number(typed) > highest) return `设置百分比不能超过${highest}%`
}

/** What of a typed text is a number that is not below 0: "-12.5.3" is 12.53. */
export const numberIn = (typed: string) => typed.replace(/[^\d.]/g, '').replace(/(\..*)\./g, '$1')
