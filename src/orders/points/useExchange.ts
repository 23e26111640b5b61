import { computed, reactive } from 'vue'
import { H } from '@/engine/page'
import { callServer, openPage, pelDoisNullVux, useResource, type Value } from '@/core'
import { toast, useSecondsLeft, useSubmit } from '@/kit'
import { useAddressBook, type AddressRecord } from '@/accounts'
import type { Means, ScoreGoodsDetails } from './goods'

/** So many milliseconds after an exchange nobody means another one yet. */
const rest = 3000

export type Exchange = ReturnType<typeof useExchange>

/** Goods that are to be had for points, and what the user wants of them. */
export function useExchange(goodsId: Value) {
  const state = reactive({
    address: undefined as AddressRecord | undefined,
    num: 1,
    isAsking: false,
  })

  const known = useResource<{ score: ScoreGoodsDetails; address?: AddressRecord | '' }>(
    'score_goods/scoreDetail',
    { id: goodsId },
    {
      method: 'POST',
      missing: '商品没货了',
      onLook: ({ address }) => (state.address ??= address || undefined),
    },
  )
  const goods = computed(() => known.data?.score)

  const untilStart = useSecondsLeft(() => goods.value?.start_time)
  const untilEnd = useSecondsLeft(() => goods.value?.end_time)
  const phase = computed(() => {
    if (untilStart.value) return 'before'
    return untilEnd.value ? 'open' : 'ended'
  })

  const means = computed((): Means => {
    const { score = 0, stock = 0, user_score: balance = 0 } = goods.value ?? {}
    return { score: Number(score), stock: Number(stock), balance: Number(balance) }
  })
  const total = computed(() => means.value.score * state.num)

  const chooseAddress = useAddressBook(
    () => state.address,
    (address) => (state.address = address),
    'scoreGoodsDetails',
  )

  const fail = (reason: string) => toast.fail(reason, 2000)

  function ask() {
    if (means.value.stock <= 0) return fail('商品没货了')
    if (phase.value === 'before') return fail('商品兑换时间未开始')
    if (phase.value === 'ended') return fail('商品兑换时间已结束')
    state.isAsking = !state.isAsking
  }

  async function conversion() {
    if (means.value.balance < total.value) return fail('您的积分不足')
    if (phase.value === 'ended') return fail('商品兑换时间已结束')
    if (pelDoisNullVux(state.address)) return fail('请选择收货地址')
    const wish = { goodsNum: state.num, goodsId, addressId: state.address!.id, scoreNum: total.value }
    const reply = await callServer('score_goods/duiYes', wish)
    if (!reply) return
    if (reply.code !== 1) return fail('兑换失败')
    // The phone shows it, because another window covers this page at once.
    H.toast('兑换成功')
    H.sendEvent('scoreGoodsExchanged')
    openPage('user/score-exchange-win', {}, { name: 'score-exchange-win', reload: true })
    Object.assign(state, { isAsking: false, num: 1 })
  }
  const { isBusy, submit: exchange } = useSubmit(conversion, rest)

  return reactive({
    state,
    goods,
    footer: known.footer,
    means,
    phase,
    untilEnd,
    total,
    isBusy,
    ask,
    exchange,
    chooseAddress,
  })
}
