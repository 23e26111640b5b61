/*
 * Holds the state and the rules for exchanging points for goods. The loaded details feed the
 * computed phase, limits and total, which the sheet and the exchange check before they act. A
 * successful exchange tells the other pages by an event, opens the window of exchanges and resets
 * the sheet.
 */
import { computed, reactive } from 'vue'
import { H } from '@/engine/page'
import { callServer, openPage, pelDoisNullVux, useResource, type Value } from '@/core'
import { toast, useSecondsLeft, useSubmit } from '@/kit'
import { useAddressBook, type AddressRecord } from '@/accounts'
import type { ExchangeLimits, ScoreGoodsDetails } from './goods'

/** Taps on the button are ignored for so many milliseconds after an exchange. */
const rest = 3000

export type Exchange = ReturnType<typeof useExchange>

/** The details page of goods in the points shop: the goods, the user's choices, and the exchange. */
export function useExchange(goodsId: Value) {
  const state = reactive({
    address: undefined as AddressRecord | undefined,
    num: 1,
    isSheetOpen: false,
  })

  const details = useResource<{ score: ScoreGoodsDetails; address?: AddressRecord | '' }>(
    'score_goods/scoreDetail',
    { id: goodsId },
    {
      method: 'POST',
      missing: '商品没货了',
      // Fills in the server's address only while none is set, so that later data can't replace the
      // user's choice. An empty text counts as none.
      onData: ({ address }) => (state.address ??= address || undefined),
    },
  )
  const goods = computed(() => details.data?.score)

  const untilStart = useSecondsLeft(() => goods.value?.start_time)
  const untilEnd = useSecondsLeft(() => goods.value?.end_time)
  // The start is checked first, since before it the end lies ahead too. With no seconds left to
  // either time the phase is 'ended'.
  const phase = computed(() => {
    if (untilStart.value) return 'before'
    return untilEnd.value ? 'open' : 'ended'
  })

  // Until the goods are loaded all limits are 0, so the sheet stays shut with the message for an
  // empty stock.
  const limits = computed((): ExchangeLimits => {
    const { score = 0, stock = 0, user_score: balance = 0 } = goods.value ?? {}
    return { score: Number(score), stock: Number(stock), balance: Number(balance) }
  })
  const total = computed(() => limits.value.score * state.num)

  const chooseAddress = useAddressBook(
    () => state.address,
    (address) => (state.address = address),
    'scoreGoodsDetails',
  )

  const fail = (reason: string) => toast.fail(reason, 2000)

  function toggleSheet() {
    if (limits.value.stock <= 0) return fail('商品没货了')
    if (phase.value === 'before') return fail('商品兑换时间未开始')
    if (phase.value === 'ended') return fail('商品兑换时间已结束')
    state.isSheetOpen = !state.isSheetOpen
  }

  // The phase is checked again because the time may run out while the sheet is open. Points that
  // match the total exactly are enough: 30 points buy 3 pieces at 10 each.
  async function conversion() {
    if (limits.value.balance < total.value) return fail('您的积分不足')
    if (phase.value === 'ended') return fail('商品兑换时间已结束')
    if (pelDoisNullVux(state.address)) return fail('请选择收货地址')
    const fields = { goodsNum: state.num, goodsId, addressId: state.address!.id, scoreNum: total.value }
    const reply = await callServer('score_goods/duiYes', fields)
    // Without a reply it ends with no toast from here, and the sheet and the quantity stay as they
    // are.
    if (!reply) return
    if (reply.code !== 1) return fail('兑换失败')
    // The phone shows this toast: one on the page would be covered by the window that opens next.
    H.toast('兑换成功')
    H.sendEvent('scoreGoodsExchanged')
    openPage('user/score-exchange-win', {}, { name: 'score-exchange-win', reload: true })
    // The chosen address is kept for the next exchange.
    Object.assign(state, { isSheetOpen: false, num: 1 })
  }
  const { isBusy, submit: exchange } = useSubmit(conversion, rest)

  return reactive({
    state,
    goods,
    footer: details.footer,
    limits,
    phase,
    untilEnd,
    total,
    isBusy,
    toggleSheet,
    exchange,
    chooseAddress,
  })
}
