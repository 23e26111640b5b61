import * as icons from '@icons'
import type { PayWay } from './usePayment'

export const wayLooks: Record<PayWay, { icon: string; colour: string }> = {
  0: { icon: icons.walletFilled, colour: 'var(--accent-end)' },
  1: { icon: icons.alipay, colour: '#1677ff' },
  2: { icon: icons.wechatPay, colour: '#09bb07' },
}
