/** The parts that other folders use: outside accounts, logins on the web, SMS codes, phone numbers and addresses. */
export * from './addresses'
export { pelDoqqLoginVux, pelDotaobaoLoginVux, pelDowxLoginVux } from './login/outside'
export { useWebLogin } from './login/useWebLogin'
export { default as WebLoginPage } from './login/WebLoginPage.vue'
export { openBinding } from './settings/record'
export * from './sms'
