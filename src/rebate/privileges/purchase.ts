import { computed, ref } from 'vue'
import { reading, refreshUser, type Value } from '@/core'
import { H, type Plain } from '@/engine/page'
import { usePageDesign, type ModuleItem } from '@/shell'
import { useCardOffer, usePrivilegePayment } from './offer'

/** How the page looks that sells a card. Texts may hold markup. */
export interface CardLook {
  title?: string
  titlecolor?: string
  bg_color?: string
  /** A picture of the card. */
  cartimg?: string
  /** Behind the privileges, and the colour of their heading. */
  tequanimg?: string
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
  /** What who wants to leave reads. */
  activinum?: string
  activinumcolor?: string
  actividetails?: string
  detailscolor?: string
  detailsbg_colorl?: string
  detailsbg_colorr?: string
}

/** The sale of a card of one type. `paid` runs as soon as the money has gone. */
export function useCardPurchase(design: 'virtual' | 'application', type: Value, paid = () => {}) {
  const { design: modules, state, loaded } = usePageDesign(design)
  /** Without a design the card is sold in the app's own colours. */
  const isReady = ref(false)
  void loaded.then(() => (isReady.value = true))
  const look = computed((): CardLook => modules.value?.[0].private ?? {})
  const privileges = computed(() => (modules.value?.[0].dataset ?? []) as ModuleItem[])

  const offer = useCardOffer()
  const { buy, isPaying } = usePrivilegePayment('privilege_card/getOrderInfo', 'privilege_card/wxgetOrderInfo')

  async function apply(fields: Plain = {}) {
    const isPaid = await buy(offer.value?.price ?? '', { type, ...fields })
    // A provider may have taken the money and never said so: the card then is there all the same.
    if (!isPaid) return void refreshUser()
    paid()
    await reading()
    H.closeWin()
  }

  return { look, privileges, isReady, footer: state, offer, apply, isPaying }
}
