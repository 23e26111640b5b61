import type { User } from '../accounts/users.ts'
import type { Call } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { addressIn, goodsAt } from './addresses.ts'
import { catalogue, findGoods, type Goods } from './catalogue.ts'
import type { Platform } from './platforms.ts'
import { dice } from '../core/random.ts'
import { likeness, linkMark, wordsIn } from './search.ts'

type Promoter = Pick<User, 'uid'> | undefined

const query = (promoter: Promoter) => (promoter ? `?from=${promoter.uid}` : '')

/** The address at which the goods are bought. It names the user who earns by the purchase. */
export const goodsLink = ({ siteUrl }: Pick<Call, 'siteUrl'>, { type, id }: Goods, promoter: Promoter) =>
  `${siteUrl}partners/shop/${type}/${id}${query(promoter)}`

/** The address that a user gives to other people. Orders there count as orders of friends. */
export const sharedLink = (reader: Pick<Call, 'siteUrl'>, goods: Goods, promoter: Promoter) =>
  goodsLink(reader, goods, promoter) + (promoter ? '&shared=1' : '')

export const isSharedLink = (address: string) => new URL(address).searchParams.has('shared')

export const shopLink = ({ siteUrl }: Pick<Call, 'siteUrl'>, shopId: string, promoter: Promoter) =>
  `${siteUrl}partners/shop/of/${shopId}${query(promoter)}`

/** The goods for which each code stands. */
const codes = slice('goodsCodes', () => ({}) as Record<string, { type: Platform; id: string }>)

const letters = [...'ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnpqrstuvwxyz23456789']

/** The code that opens goods in Taobao's app. A promoter always gets the same code for the same goods. */
export function goodsCode(office: Office, { type, id }: Goods, promoter: Promoter): string {
  const roll = dice(`code ${promoter?.uid ?? 0} ${type} ${id}`)
  const code = Array.from({ length: 11 }, () => roll.pick(letters)).join('')
  codes(office)[code] = { type, id }
  return `￥${code}￥`
}

const codeMark = /[￥¥$€]([A-Za-z0-9]{11})[￥¥$€]/

function goodsByCode(office: Office, text: string): Goods | undefined {
  const known = own(codes(office), codeMark.exec(text)?.[1])
  return known && findGoods(known.type, known.id)
}

const shortestTitle = 8

function goodsByTitle(text: string): Goods | undefined {
  if (text.length < shortestTitle) return
  const like = likeness(text)
  return catalogue.find(({ title }) => like(title) > 0.6 && likeness(title)(text) > 0.95)
}

/** The content of a text that was copied in a shopping app. */
interface Finding {
  goods?: Goods
  type: Platform
  /** The code as it stands in the text. */
  code?: string
  /** The link as it stands in the text. */
  link?: string
  /** The text without code and link. */
  words: string
}

/** Looks for goods in a text. Gives `undefined` for texts that don't come from a shopping app. */
export function recognise(office: Office, text: string): Finding | undefined {
  const code = codeMark.exec(text)?.[0]
  const link = linkMark.exec(text)?.[0]
  const words = text
    .replace(code ?? '', '')
    .replace(link ?? '', '')
    .trim()
  const address = addressIn(text)
  const goods = goodsByCode(office, text) ?? goodsAt(text) ?? goodsByTitle(wordsIn(words))
  if (goods || code || address) return { goods, type: goods?.type ?? address?.type ?? 'tb', code, link, words }
}

/** The app encodes some texts itself before the request encodes them again. This removes the app's encoding. */
export function decoded(text = ''): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
