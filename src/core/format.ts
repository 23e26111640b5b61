import { siteUrl } from './addresses'
import { serverSeconds } from './clock'

const emptyTexts = ['', 'null', 'undefined', '0', '[]']

/**
 * The app's one test for "no value". A switch, level or id that is 0 counts as not set, whether it came as a number or
 * as a text.
 */
export function pelDoisNullVux(value: unknown): value is null | undefined | '' | 0 | false {
  if (value === undefined || value === null || value === false || value === 0) return true
  if (typeof value === 'string') return emptyTexts.includes(value)
  if (Array.isArray(value)) return value.join() === ''
  return typeof value === 'object' && JSON.stringify(value) === '{}'
}

const two = (part: number) => String(part).padStart(2, '0')

/**
 * The layouts of dates by format number. Letters stand for parts of the date, after a ~ without a leading zero, and
 * everything else for itself.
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

/** The text of a moment in milliseconds; without a known format number date and time in full. */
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

/** How long ago a moment in Unix seconds was; after three days its date. */
export function pelDohumandateVux(seconds: number, format?: DateFormat): string {
  const ago = serverSeconds() - seconds
  if (ago > 3 * 86400) return pelDoformatDateTimeVux(seconds * 1000, format)
  const span = spans.find((span) => ago > span.seconds)
  if (ago <= 0) return '刚刚'
  return span ? Math.floor(ago / span.seconds) + span.text : `${ago}秒前`
}

/* Money is counted in whole cents, so that sums are exact, and written in yuan at the last moment. */

export const toCents = (yuan: number | string | undefined) => Math.round(Number(yuan || 0) * 100)

export const fromCents = (cents: number) => (cents / 100).toFixed(2)

const entities: Record<string, string> = { '&amp;': '&', '&quot;': '"', '&#39;': "'", '&lt;': '<', '&gt;': '>' }

/**
 * Decodes a text that the server sends escaped. Each entity is decoded once: a tag that was escaped twice, because it
 * is meant to be read and not drawn, stays escaped.
 */
export const pelDohtmldecodeVux = (text: string) =>
  text.replace(/&(?:amp|quot|#39|lt|gt);/gi, (entity) => entities[entity.toLowerCase()])

/** Completes the address of a picture: some come from the server's own folders, some without a scheme. */
export function pelDosetImgFormatVux(address: string): string {
  if (/https?:\/\//.test(address)) return address
  if (address.startsWith('//')) return `http:${address}`
  if (/data|static/.test(address)) return siteUrl() + address
  return `http://${address}`
}

/** A field of a link's query, as it stands there. */
export function pelDogetQueryVariableVux(link: string, name: string): string | undefined {
  const query = link.slice(link.indexOf('?') + 1)
  const field = query.split('&').find((field) => field.split('=')[0] === name)
  return field?.split('=')[1]
}

/** Share texts mark their line breaks with "&&&". */
export const pelDouReplaceVux = (text: unknown) =>
  String(text)
    .replaceAll('`', '')
    .replace(/&&&|&amp;&amp;&amp;/g, '<br>')

/** Jumps to the element with which lists mark their top. */
export const pelDobackTopVux = () => document.getElementById('backTop')?.scrollIntoView()
