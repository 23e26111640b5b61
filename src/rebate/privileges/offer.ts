import { shallowRef } from 'vue'
import { ask, isOn, useResource, type PrivilegeCardSetting, type Value } from '@/core'
import { H, type Plain } from '@/engine/page'
import { toast, usePayment } from '@/kit'
import type { AddressRecord } from '@/accounts'

/** What the card costs, and how one can pay for it and for what it makes cheaper. */
export interface CardOffer extends PrivilegeCardSetting {
  /** Alipay and WeChat Pay, each with its switch. */
  paytype?: { zfb?: Value; wx?: Value }
  price?: Value
  old_price?: Value
  /** Where a card could be sent. */
  address?: AddressRecord | ''
}

/** The offer as this page knows it. */
export const cardOffer = shallowRef<CardOffer>()

const address = 'privilege_card/index'

/** Fetches the offer for a page that shows it. */
export function useCardOffer() {
  useResource<CardOffer>(address, {}, { onLook: (offer) => (cardOffer.value = offer) })
  return cardOffer
}

/** Pays for a card, or for something that it makes cheaper, and says how that ended. Gives whether it is paid. */
export function usePrivilegePayment(alipay: string, wechat: string) {
  const { pay, isPaying } = usePayment()

  async function buy(amount: Value, fields: Plain): Promise<boolean> {
    const offer = (cardOffer.value ??= await ask<CardOffer>(address))
    if (!offer) return false
    const { zfb, wx } = offer.paytype ?? {}
    const calls = { ...(isOn(zfb) && { 1: alipay }), ...(isOn(wx) && { 2: wechat }) }
    const result = await pay({ calls, amount, fields })
    if (result?.outcome === 'cancelled') H.toast('取消支付', 'bottom', 2000)
    if (result?.outcome === 'paid') toast.success('支付成功')
    return result?.outcome === 'paid'
  }

  return { buy, isPaying }
}
