/** What other folders use of the earnings: payments, which whoever got the money reads as well. */
export { default as BillBook } from './bills/BillBook.vue'
export { default as BillDealings } from './bills/BillDealings.vue'
export { default as BillPage } from './bills/BillPage.vue'
