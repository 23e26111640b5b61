export { default as PayPassword } from './PayPassword.vue'
export { default as ProviderRows } from './ProviderRows.vue'
export { usePayment, type PaymentResult, type PayWay, type Purchase } from './usePayment'
export { hasPayPassword, usePayPassword, type PasswordQuestion } from './usePayPassword'
