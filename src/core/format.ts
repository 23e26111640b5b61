import { siteUrl } from './addresses'
import { serverSeconds } from './clock'

const emptyTexts = ['', 'null', 'undefined', '0', '[]']

/**
 * Whether a value counts as not set. That includes 0, as a number or as a text, and so switches, levels and ids that
 * are 0.
 */
export function pelDoisNullVux(value: unknown): value is null | undefined | '' | 0 | false {
  if (value === undefined || value === null || value === false || value === 0) return true
  if (typeof value === 'string') return emptyTexts.includes(value)
  if (Array.isArray(value)) return value.join() === ''
  return typeof value === 'object' && JSON.stringify(value) === '{}'
}

const two = (part: number) => String(part).padStart(2, '0')

/**
 * The layouts of dates by format number. Letters stand for parts of the date; after a ~ they are written without a
 * leading zero.
 */
const dateLayouts: Record<string, string> = {
  1: 'M-D h:m:s',
  2: 'M-D h:m',
  3: 'Y-M-D',
  4: 'Y.M.D',
  5: 'Y.M.D h:m',
  6: 'h:m:s',
  7: 'h:m',
  8: 'Y-M-~D',
  9: 'Y-M-~D ~h:~m:~s',
  10: 'Y-M-D-~h:~m:~s',
}

export type DateFormat = number | string

/** Formats a time in milliseconds. Without a known format number the result has the full date and time. */
export function pelDoformatDateTimeVux(time: number | Date, format: DateFormat = ''): string {
  const date = new Date(time)
  const parts: Record<string, string> = {
    Y: String(date.getFullYear()),
    M: two(date.getMonth() + 1),
    D: two(date.getDate()),
    h: two(date.getHours()),
    m: two(date.getMinutes()),
    s: two(date.getSeconds()),
  }
  return (dateLayouts[format] ?? 'Y-M-D h:m:s').replace(/(~?)([A-Za-z])/g, (_, bare, letter) =>
    bare ? String(Number(parts[letter])) : parts[letter],
  )
}

const spans = [
  { seconds: 86400, text: '天前' },
  { seconds: 3600, text: '小时前' },
  { seconds: 60, text: '分钟前' },
]

/** How long ago a time in Unix seconds was. After three days its date is written. */
export function pelDohumandateVux(seconds: number, format?: DateFormat): string {
  const ago = serverSeconds() - seconds
  if (ago > 3 * 86400) return pelDoformatDateTimeVux(seconds * 1000, format)
  const span = spans.find((span) => ago > span.seconds)
  if (ago <= 0) return '刚刚'
  return span ? Math.floor(ago / span.seconds) + span.text : `${ago}秒前`
}

/* Amounts are calculated in whole cents, so that sums are exact. They become yuan only for display. */

export const toCents = (yuan: number | string | undefined) => Math.round(Number(yuan || 0) * 100)

export const fromCents = (cents: number) => (cents / 100).toFixed(2)

const entities: Record<string, string> = { '&amp;': '&', '&quot;': '"', '&#39;': "'", '&lt;': '<', '&gt;': '>' }

/**
 * Decodes a text in which the server has escaped markup. Each entity is decoded once: markup that was escaped twice is
 * meant to be read and stays escaped.
 */
export const pelDohtmldecodeVux = (text: string) =>
  text.replace(/&(?:amp|quot|#39|lt|gt);/gi, (entity) => entities[entity.toLowerCase()])

/** Completes the address of a picture. Some are paths on the server, others lack the scheme. */
export function pelDosetImgFormatVux(address: string): string {
  if (/https?:\/\//.test(address)) return address
  if (address.startsWith('//')) return `http:${address}`
  if (/data|static/.test(address)) return siteUrl() + address
  return `http://${address}`
}

/** The value of a field in a link's query, not decoded. */
export function pelDogetQueryVariableVux(link: string, name: string): string | undefined {
  const query = link.slice(link.indexOf('?') + 1)
  const field = query.split('&').find((field) => field.split('=')[0] === name)
  return field?.split('=')[1]
}

/** Writes "&&&" as line breaks: the texts for sharing have it in their place. */
export const pelDouReplaceVux = (text: unknown) =>
  String(text)
    .replaceAll('`', '')
    .replace(/&&&|&amp;&amp;&amp;/g, '<br>')

/** Scrolls to the top of a list, which has an element with this id. */
export const pelDobackTopVux = () => document.getElementById('backTop')?.scrollIntoView()
