import { afterSale } from './after-sale.ts'
import { anchorGoods } from './anchor-goods.ts'
import { carting } from './carting.ts'
import { couponWallet } from './coupon-wallet.ts'
import { coupons } from './coupons.ts'
import { details } from './details.ts'
import { lists } from './lists.ts'
import { orderLists } from './order-lists.ts'
import { orderMoves } from './order-moves.ts'
import { payments } from './payment.ts'
import { reviewing } from './reviews.ts'
import { settlements } from './settlement.ts'
import { shopPosters } from './shop-posters.ts'
import { reselling } from './small-shops.ts'
import { storefronts } from './storefronts.ts'
import './designs.ts'
import './entries.ts'
import './settings.ts'

/** The endpoints for goods of the mall and of local shops, from the details to the end of an order. */
export const mall = [
  lists,
  details,
  coupons,
  couponWallet,
  carting,
  settlements,
  payments,
  orderLists,
  orderMoves,
  afterSale,
  anchorGoods,
  reviewing,
  reselling,
  shopPosters,
  storefronts,
]
