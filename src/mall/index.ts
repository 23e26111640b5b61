/**
 * What other folders use of the mall: the page of goods and who sells them; buying; the record of an order, how it reads,
 * how it is paid, and where its parcel is.
 */
export { default as ProofPart } from './cases/ProofPart.vue'
export { differenceIn, type AfterSaleCase } from './cases/record'
export type { MallCoupon } from './coupons/coupons'
export { default as CouponTicket } from './coupons/CouponTicket.vue'
export { default as GoodsPage } from './goods/GoodsPage.vue'
export { default as OptionsCard } from './goods/OptionsCard.vue'
export type { MallGoodsCard } from './goods/record'
export { sellers } from './goods/sellers'
export { useMallGoods } from './goods/useMallGoods'
export { default as FactList } from './orders/FactList.vue'
export { default as GoodsRow } from './orders/GoodsRow.vue'
export { default as OrderActions } from './orders/OrderActions.vue'
export { default as ParcelPage } from './orders/ParcelPage.vue'
export { default as PayBar } from './orders/PayBar.vue'
export { callsFor, showResult, type ShopKind } from './orders/payment'
export { isUndisputed, localState, mallState, type MallOrderRecord, type OrderStatus } from './orders/record'
export { default as StateHead } from './orders/StateHead.vue'
export { useOrder } from './orders/useOrder'
export { default as SettlementPage } from './settlement/SettlementPage.vue'
export type { StoreRecord } from './stores/record'
