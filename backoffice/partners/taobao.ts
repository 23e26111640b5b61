import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { digits } from './digits.ts'
import { signature } from './keys.ts'

const orders = slice('taobao-orders', () => ({}) as Record<string, { url: string; time?: number }>)

/** Somebody orders on an item page of the shop. */
export function placeTaobaoOrder(office: Office, url: string): string {
  const order = `2${digits(18)}`
  orders(office)[order] = { url, time: office.seconds() }
  return order
}

export const taobaoOrder = (office: Office, order: string) => own(orders(office), order)

/* A user who promotes goods lets the operator's channel do so in their name. The address says for whom, signed. */

const channelPath = 'partners/taobao-channel'

export const channelMark = (office: Office, uid: number) => signature(office, `channel:${uid}`).slice(0, 32)

export const channelUrl = (office: Office, { uid }: User, siteUrl: string) =>
  `${siteUrl}${channelPath}?user=${uid}&mark=${channelMark(office, uid)}`

/** Gives a user their channel ids. Taobao then leads to an address that tells them to the app. */
export function openChannel(user: User): string {
  user.relationId ||= digits(10)
  user.specialId ||= digits(10)
  return `/${channelPath}/done?close=1&relation_id=${user.relationId}&special_id=${user.specialId}`
}
