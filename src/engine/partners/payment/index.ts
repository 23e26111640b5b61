import { inOtherApp } from '../../device/apps/in-other-app'
import { knownApps } from '../../device/apps/known'
import type { PhoneContext } from '../../phone/world'
import type { PartnerServer } from '../server'
import type { Payment } from '../types'
import CashierSheet from './CashierSheet.vue'

export interface Bill {
  amountInCents: number
  title: string
  payee: string
  state: 'open' | 'paid' | 'expired'
}

export type Outcome = 'paid' | 'cancelled' | 'failed'

const alipayCodes: Record<Outcome, string> = { paid: '9000', cancelled: '6001', failed: '4000' }
const closed = { paid: '订单已支付，请勿重复付款', expired: '订单已过期' }

export function createPayment(context: PhoneContext, server: PartnerServer): Payment {
  const { chrome, settings } = context

  const pay = (app: 'alipay' | 'wechat', order: string) =>
    inOtherApp<Outcome>(context, async () => {
      try {
        const bill = await server.get<Bill>('payment', { order })
        if (bill.state !== 'open') throw new Error(closed[bill.state])
        const choice =
          settings.payment === 'ask'
            ? await chrome.present<Outcome>(CashierSheet, { app: knownApps[app], bill }, 'cancelled')
            : settings.payment
        // The provider decides: it answers "paid" only if the operator's server has booked the payment.
        const { outcome } = await server.post<{ outcome: Outcome }>('payment', { order, outcome: choice })
        return outcome
      } catch (failure) {
        if (settings.payment === 'ask')
          await chrome.alert({ title: knownApps[app].name, msg: (failure as Error).message })
        return 'failed'
      }
    })

  return {
    alipay: async (orderInfo) => ({ code: alipayCodes[await pay('alipay', orderInfo)] }),
    async wechat(order) {
      const outcome = settings.apps.wechat ? await pay('wechat', JSON.stringify(order)) : 'failed'
      return outcome === 'paid' ? { status: true } : { status: false, code: outcome === 'cancelled' ? -2 : -1 }
    },
  }
}
