/** What other folders use of the earnings. */
export { default as BillPage } from './bills/BillPage.vue'
