/*
 * Answers two calls about the coupons a user holds: those still usable, and those used or expired.
 * Both get the holdings for one letter through `taken`, split them by order and end time, and page
 * the result. Each record joins `couponRecord` with the name and picture from `issuer`, under
 * different keys in the two answers.
 */
import { absolute, avatarAddress } from '../core/addresses.ts'
import { base } from '../core/settings.ts'
import { endpoints, forUser, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { pictureAddress } from '../goods/records.ts'
import type { Holding } from '../trade/state.ts'
import { couponRecord } from './coupons.ts'
import { holdingsOf } from '../trade/holdings.ts'
import type { ShopLetter } from '../wares/goods.ts'
import { findStore } from '../wares/shelves.ts'

/** The shop that offers a coupon, or the operator. */
function issuer({ office, siteUrl }: UserCall, { coupon }: Holding) {
  const store = findStore(office, coupon.storeId)
  return store
    ? { name: store.name, icon: pictureAddress({ siteUrl }, store.logo) }
    : { name: base(office).name, icon: absolute(siteUrl, avatarAddress('deer', 20)) }
}

/**
 * `filter` makes a new array, so `reverse` leaves the list from `holdingsOf` in its own order.
 */
const taken = ({ office, user }: UserCall, letter: ShopLetter) =>
  holdingsOf(office, user)
    .filter(({ coupon }) => coupon.letter === letter)
    .reverse()

export const couponWallet = endpoints({
  /** The coupons that a user can still use. */
  'mall_coupon/index': forUser((call) => {
    const { fields, office } = call
    // A missing type becomes NaN, which is falsy like 0, so both turn the type filter off.
    const type = Number(fields.type)
    const good = taken(call, fields.apitype === 'o2o' ? 'O' : 'Z').filter(
      ({ order, coupon }) => !order && coupon.end >= office.seconds() && (!type || coupon.type === type),
    )
    return page(good, fields, 10, (holding) => {
      const { name, icon } = issuer(call, holding)
      return { ...couponRecord(holding.coupon), hold_id: holding.id, managename: name, manageicon: icon }
    })
  }),

  /** The coupons that were used or have expired. */
  'history_coupon/index': forUser((call) => {
    const { fields, office } = call
    const isUsed = fields.static !== '2'
    // A used coupon that has since expired stays among the used ones. In the very second of `end`
    // a coupon is still usable, not expired.
    const gone = taken(call, fields.type === '2' ? 'O' : 'Z').filter(({ order, coupon }) =>
      isUsed ? order : !order && coupon.end < office.seconds(),
    )
    return page(gone, fields, 20, (holding) => {
      const { name, icon } = issuer(call, holding)
      return { ...couponRecord(holding.coupon), shop_name: name, shop_logo: icon }
    })
  }),
})
