/** What other folders use of the accounts: the ways in, SMS codes, the binding of a phone number, and the address book. */
export * from './addresses'
export { pelDoqqLoginVux, pelDotaobaoLoginVux, pelDowxLoginVux } from './login/outside'
export { useWebLogin } from './login/useWebLogin'
export { default as WebLoginPage } from './login/WebLoginPage.vue'
export { openBinding } from './settings/record'
export * from './sms'
