import { computed, ref } from 'vue'
import { reading, refreshUser, type Value } from '@/core'
import { H, type Plain } from '@/engine/page'
import { usePageDesign, type ModuleItem } from '@/shell'
import { useCardOffer, usePrivilegePayment } from './offer'

/** The operator's design of a page that sells a card. The texts may contain markup. */
export interface CardLook {
  title?: string
  titlecolor?: string
  bg_color?: string
  /** A picture of the card. */
  cartimg?: string
  /** The background of the privileges. */
  tequanimg?: string
  /** The colour of the privileges' heading. */
  tequancolor?: string
  /** A picture at the top. */
  banner?: string
  activitext?: string
  activicolor?: string
  activibg_color?: string
  timebg_colorl?: string
  timebg_colorr?: string
  pricecolor?: string
  btncolor?: string
  btnbg_colorl?: string
  btnbg_colorr?: string
  /** The texts and colours of the popup that asks users who leave. */
  activinum?: string
  activinumcolor?: string
  actividetails?: string
  detailscolor?: string
  detailsbg_colorl?: string
  detailsbg_colorr?: string
}

/** The sale of a card of one type. `onPaid` is called as soon as the payment has worked. */
export function useCardPurchase(design: 'virtual' | 'application', type: Value, onPaid = () => {}) {
  const { design: modules, state, loaded } = usePageDesign(design)
  /** Whether the design has loaded or is missing. Without a design the page uses the app's own colours. */
  const isReady = ref(false)
  void loaded.then(() => (isReady.value = true))
  const look = computed((): CardLook => modules.value?.[0].private ?? {})
  const privileges = computed(() => (modules.value?.[0].dataset ?? []) as ModuleItem[])

  const offer = useCardOffer()
  const { buy, isPaying } = usePrivilegePayment('privilege_card/getOrderInfo', 'privilege_card/wxgetOrderInfo')

  async function apply(fields: Plain = {}) {
    const isPaid = await buy(offer.value?.price, { type, ...fields })
    // The payment may have worked although the provider hasn't said so. So check whether the user has the card.
    if (!isPaid) return void refreshUser()
    onPaid()
    await reading()
    H.closeWin()
  }

  return { look, privileges, isReady, footer: state, offer, apply, isPaying }
}
