/** The filter of order lists, and `query`, which loads a list for changed fields and shows toasts about it. */
export { filterFields, filterIn, noFilter, type OrderFilter } from './filter/filter'
export { default as OrderFilterPopup } from './filter/OrderFilterPopup.vue'
export { query } from './filter/query'
/** Orders on the outside platforms: the record, the buyer as the operator's privacy setting allows, and the tabs. */
export { buyerOf, tabs as orderTabs, type AffiliateOrderRecord } from './affiliate/orders'
