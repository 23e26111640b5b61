export { default as PayPassword } from './PayPassword.vue'
export { usePayment, type PaymentResult, type PayWay, type Purchase } from './usePayment'
export { usePayPassword, type PasswordQuestion } from './usePayPassword'
