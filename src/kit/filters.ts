import { engine } from '@/engine/page'
import { pelDoformatDateTimeVux, pelDosetImgFormatVux, platforms, type DateFormat, type Value } from '@/core'
import { plainText } from './rich-text/plain-text'

/*
 * Format values of the server for people. A missing value gives an empty text. A text that isn't a number stays as it
 * is.
 */

type Shown = Value | null | undefined

/** Without zeros at the end: 12.50 becomes 12.5. */
const rounded = (value: number, decimals: number) => String(Number(value.toFixed(decimals)))

/** An amount in yuan; large ones in 万 (ten thousand) and 亿 (hundred million). */
export function priceFormat(amount: Shown): string {
  const value = Number(amount)
  if (amount === '' || amount === undefined) return ''
  if (Number.isNaN(value)) return String(amount)
  if (value < 1e4) return rounded(value, 2)
  return value < 1e8 ? `${rounded(value / 1e4, 2)}万` : `${rounded(value / 1e8, 1)}亿`
}

/** An amount with a fixed number of decimals, from 10000 on in 万: 12.50, 1.23万. */
export function pelDofomatFloatVux(amount: Value, decimals = 2): string {
  const value = Number(amount)
  return value >= 1e4 ? `${(value / 1e4).toFixed(decimals)}万` : value.toFixed(decimals)
}

/** Earnings in narrow badges: cents below 100, whole yuan above, then ten thousands. */
export function commissionFormat(amount: Shown): string {
  const value = Number(amount)
  if (amount === '' || amount === undefined || amount === null) return ''
  if (Number.isNaN(value)) return String(amount)
  return value < 1e4 ? rounded(value, value < 100 ? 2 : 0) : `${Math.round(value / 1e4)}万`
}

/** Whether goods cost more before: only then is the former price worth a line through it. */
export const isReduced = (former: Shown, price: Shown) => Number(former) > Number(price)

/** A number of sales or views. Large ones keep one decimal: 1.0万. */
export function volumeFormat(count: Shown): string {
  const value = Number(count ?? 0)
  if (Number.isNaN(value)) return String(count)
  if (value < 1e4) return String(value)
  return value < 1e8 ? `${(value / 1e4).toFixed(1)}万` : `${(value / 1e8).toFixed(1)}亿`
}

/** A discount as Chinese shops write it: half the price is 5.0. */
export const zheFormat = (after: Value, before: Value) => ((Number(after) / Number(before)) * 10).toFixed(1)

/** Hides the middle of a phone number: 138****0004. */
export const maskedNumber = (number: Shown) => String(number ?? '').replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')

/** Hides the middle of a name: 林***舟. */
export function maskedName(name: string): string {
  const letters = [...name]
  return letters.length > 1 ? `${letters[0]}***${letters.at(-1)}` : name
}

/** Hides the middle of a buyer's name: 林***舟, sun***2024. Latin names of less than seven letters stay as they are. */
export function pelDoisLogogramNameVux(name = ''): string {
  const [first, last] = /[\u4e00-\u9fff]/.test(name) ? [1, 1] : [3, 4]
  return name.length >= first + last ? `${name.slice(0, first)}***${name.slice(-last)}` : name
}

/** Shortens a buyer's name so that it fits on the card of an order. */
export const shortName = (name: string) => (name.length > 11 ? `${name.slice(0, 11)}...` : name)

/** The complete address of a picture. Taobao and Tmall are asked for pictures in the size of lists. */
export function ImgPathFormat(address: string | undefined, shopType?: string): string {
  if (!address) return ''
  const whole = pelDosetImgFormatVux(address.replaceAll('&amp;', '&'))
  return shopType === 'B' || shopType === 'C' ? `${whole}_310x310.jpg` : whole
}

/** The address of a smaller version of a picture, which is larger over wifi. */
export const setImgSize = (address: string) =>
  address && `${address}${engine.device.facts.connectionType === 'wifi' ? '_400x400' : '_310x310'}.jpg`

/** The text in some markup. Scripts in it don't run, and pictures in it don't load. */
export const HTMLDecode = (markup: string | null | undefined) => plainText(markup ?? '')

export const FilterSymbol = (text: string | undefined) => (text ?? '').replaceAll('\\', '')

/** Formats a time that is given in Unix seconds. */
export const formatDateTime = (seconds: Value, format?: DateFormat) =>
  pelDoformatDateTimeVux(Number(seconds) * 1000, format)

/** A duration in seconds, written like 00:05:30. Format 1 puts the days before it; the others leave them out. */
export function settime(duration: Value, format?: Value): string {
  const seconds = Math.max(0, Math.floor(Number(duration)) || 0)
  const clock = [Math.floor(seconds / 3600) % 24, Math.floor(seconds / 60) % 60, seconds % 60]
  const parts = Number(format) === 1 ? [Math.floor(seconds / 86400), ...clock] : clock
  return parts.map((part) => String(part).padStart(2, '0')).join(':')
}

/** The icon of a platform. Style 2 is the square one. */
export function shopTypeImg(shopType?: string, style?: Value): string {
  const platform = platforms[shopType ?? '']
  return (Number(style) === 2 ? platform?.squareIcon : platform?.icon) ?? ''
}

export const shoptypeText = (shopType?: string) => platforms[shopType ?? '']?.name ?? ''
