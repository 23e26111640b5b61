/** The lists and the details of payments, which the merchant's pages use as well. */
export { default as BillBook } from './bills/BillBook.vue'
export { default as BillDealings } from './bills/BillDealings.vue'
export { default as BillPage } from './bills/BillPage.vue'
