/** What other folders use of the accounts: the ways in, and SMS codes. */
export { pelDologinCommonVux } from './login/flow'
export { pelDoqqLoginVux, pelDotaobaoLoginVux, pelDowxLoginVux } from './login/outside'
export * from './sms'
