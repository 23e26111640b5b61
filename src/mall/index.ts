/** What other folders use of the mall: the record of an order, how it reads, how it is paid, and where its parcel is. */
export { default as FactList } from './orders/FactList.vue'
export { default as GoodsRow } from './orders/GoodsRow.vue'
export { default as OrderActions } from './orders/OrderActions.vue'
export { default as ParcelPage } from './orders/ParcelPage.vue'
export { orderCalls, showResult } from './orders/payment'
export { isUndisputed, localState, mallState, type MallOrderRecord, type OrderStatus } from './orders/record'
