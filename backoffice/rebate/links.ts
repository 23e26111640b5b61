import { userByUid, type User } from '../accounts/users.ts'
import type { Call } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { signature } from '../partners/keys.ts'
import type { RebateShop } from './shops/index.ts'

type Site = Pick<Call, 'siteUrl'>

/** Where a shop is on the web, for anybody. */
export const shopAddress = ({ siteUrl }: Site, { id, platform }: RebateShop) =>
  platform?.url ?? `${siteUrl}partners/rebate/${id}`

const markOf = (office: Office, uid: number) => signature(office, `rebate:${uid}`).slice(0, 32)

/** The same for a member: what is bought there counts for them. The mark keeps others from making such links. */
export function trackingLink({ office, siteUrl }: Site & Pick<Call, 'office'>, shop: RebateShop, { uid }: User) {
  return shop.platform
    ? `${siteUrl}partners/shop/coupons/${shop.platform.type}?from=${uid}`
    : `${shopAddress({ siteUrl }, shop)}?member=${uid}&mark=${markOf(office, uid)}`
}

/** The member whose link led somebody to a shop. */
export function memberOf(office: Office, { member = '', mark = '' }: Record<string, string>): User | undefined {
  const user = userByUid(office, member)
  return user && mark === markOf(office, user.uid) ? user : undefined
}
