export { CaptchaLayer } from '../captcha'
export { useSmsCode, type SmsCode, type SmsReply } from './sms-code'
export { default as SmsCodeButton } from './SmsCodeButton.vue'
