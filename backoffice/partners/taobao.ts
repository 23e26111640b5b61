import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { randomDigits } from './random-digits.ts'
import { signature } from './keys.ts'

const orders = slice('taobao-orders', () => ({}) as Record<string, { url: string; time?: number }>)

/** Places an order on an item page. Returns its number. */
export function placeTaobaoOrder(office: Office, url: string): string {
  const order = `2${randomDigits(18)}`
  orders(office)[order] = { url, time: office.seconds() }
  return order
}

export const taobaoOrder = (office: Office, order: string) => own(orders(office), order)

/* Users who promote goods have to agree once on a page of Taobao. Its address has the uid with a signature. */

const channelPath = 'partners/taobao-channel'

export const channelMark = (office: Office, uid: number) => signature(office, `channel:${uid}`).slice(0, 32)

export const channelUrl = (office: Office, { uid }: User, siteUrl: string) =>
  `${siteUrl}${channelPath}?user=${uid}&mark=${channelMark(office, uid)}`

/** Gives a user the two channel ids. Returns the next address, in which the app reads them. */
export function openChannel(user: User): string {
  user.relationId ||= randomDigits(10)
  user.specialId ||= randomDigits(10)
  return `/${channelPath}/done?close=1&relation_id=${user.relationId}&special_id=${user.specialId}`
}
