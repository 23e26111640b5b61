import { shallowRef } from 'vue'
import { ask, isOn, useResource, type PrivilegeCardSetting, type Value } from '@/core'
import { H, type Plain } from '@/engine/page'
import { toast, usePayment } from '@/kit'
import type { AddressRecord } from '@/accounts'

/** The price of the card, and the ways to pay for the card and for its privileges. */
export interface CardOffer extends PrivilegeCardSetting {
  /** Which ways to pay are enabled: Alipay (`zfb`) and WeChat Pay (`wx`). */
  paytype?: { zfb?: Value; wx?: Value }
  price?: Value
  old_price?: Value
  /** The suggested address for a printed card. */
  address?: AddressRecord | ''
}

/** The latest offer that this page has loaded. */
export const cardOffer = shallowRef<CardOffer>()

const endpoint = 'privilege_card/index'

/** Loads the offer, and keeps it up to date. */
export function useCardOffer() {
  useResource<CardOffer>(endpoint, {}, { onData: (offer) => (cardOffer.value = offer) })
  return cardOffer
}

/**
 * Pays for a card or for a privilege. A toast tells the outcome. `buy` gives whether it is paid. Without an amount it sells
 * the card at its price.
 */
export function usePrivilegePayment(alipay: string, wechat: string) {
  const { pay, isPaying } = usePayment()

  async function buy(amount: Value | undefined, fields: Plain): Promise<boolean> {
    const offer = (cardOffer.value ??= await ask<CardOffer>(endpoint))
    if (!offer) return false
    const { zfb, wx } = offer.paytype ?? {}
    const calls = { ...(isOn(zfb) && { 1: alipay }), ...(isOn(wx) && { 2: wechat }) }
    const result = await pay({ calls, amount: amount ?? offer.price ?? '', fields })
    if (result?.outcome === 'cancelled') H.toast('取消支付', 'bottom', 2000)
    if (result?.outcome === 'paid') toast.success('支付成功')
    return result?.outcome === 'paid'
  }

  return { buy, isPaying }
}
