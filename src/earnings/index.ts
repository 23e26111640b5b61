/** The lists and the details of payments, which the merchant's pages use as well. */
export { default as MonthBills } from './bills/MonthBills.vue'
export { default as ContactBills } from './bills/ContactBills.vue'
export { default as BillDetailsPage } from './bills/BillDetailsPage.vue'
