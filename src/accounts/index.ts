/** What other folders use of the accounts: the ways in, SMS codes, the binding of a phone number, and the address book. */
export * from './addresses'
export { pelDologinCommonVux } from './login/flow'
export { pelDoqqLoginVux, pelDotaobaoLoginVux, pelDowxLoginVux } from './login/outside'
export { useWebLogin } from './login/useWebLogin'
export { openBinding } from './settings/record'
export * from './sms'
