/** What other folders use of the orders: the filter of their lists, and the search that tells when it has ended. */
export { filterFields, filterIn, noFilter, type OrderFilter } from './filter/filter'
export { default as OrderFilterPopup } from './filter/OrderFilterPopup.vue'
export { query } from './filter/query'
/** An order as `order_record/index` has it, its buyer as far as they may be seen, and the tabs of such orders. */
export { buyerOf, tabs as orderTabs, type AffiliateOrderRecord } from './affiliate/orders'
