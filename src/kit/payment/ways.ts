import type { PayWay } from './usePayment'

/** The marks of the ways to pay. */
export const wayLooks: Record<PayWay, { icon: string; colour: string }> = {
  0: { icon: '\ue9f3', colour: 'var(--accent-end)' },
  1: { icon: '\uea72', colour: '#1677ff' },
  2: { icon: '\uea76', colour: '#09bb07' },
}
