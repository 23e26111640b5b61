import { userByUid, type User } from '../accounts/users.ts'
import type { Call } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { signature } from '../partners/keys.ts'
import type { RebateShop } from './shops/index.ts'

type Site = Pick<Call, 'siteUrl'>

/** The web address of a shop. */
export const shopUrl = ({ siteUrl }: Site, { id, platform }: RebateShop) =>
  platform?.url ?? `${siteUrl}partners/rebate/${id}`

const markOf = (office: Office, uid: number) => signature(office, `rebate:${uid}`).slice(0, 32)

/** The address of a shop for one member, who earns by purchases there. `mark` proves that this server has made the link. */
export function trackingLink({ office, siteUrl }: Site & Pick<Call, 'office'>, shop: RebateShop, { uid }: User) {
  return shop.platform
    ? `${siteUrl}partners/shop/coupons/${shop.platform.type}?from=${uid}`
    : `${shopUrl({ siteUrl }, shop)}?member=${uid}&mark=${markOf(office, uid)}`
}

/** The member whose tracking link was opened. */
export function memberOf(office: Office, { member = '', mark = '' }: Record<string, string>): User | undefined {
  const user = userByUid(office, member)
  return user && mark === markOf(office, user.uid) ? user : undefined
}
