/** What other folders use of the accounts: the ways in, SMS codes, and the address book. */
export * from './addresses'
export { pelDologinCommonVux } from './login/flow'
export { pelDoqqLoginVux, pelDotaobaoLoginVux, pelDowxLoginVux } from './login/outside'
export * from './sms'
