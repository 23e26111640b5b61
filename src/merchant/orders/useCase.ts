import { computed, reactive } from 'vue'
import { H, on, paramOf } from '@/engine/page'
import { askQuietly, confirm, keepFresh, openPage, send, stored, type Value } from '@/core'
import { useOnce } from '@/kit'
import type { StoreKind } from '../store'
import { caseState, type SoldCase } from './record'

/** A complaint in full. */
interface FullCase extends SoldCase {
  reasons_refund: string
  refund_price: Value
  /** Addresses with commas between them. */
  refund_img: string
  /** When the buyer complained, in Unix seconds. */
  mall_create_time: Value
  /** What the merchant told customer service. */
  intervention_shop_reply: string
}

interface Action {
  text: string
  run: () => unknown
}

/** What the merchant agrees to, by the kind of the complaint. */
const agreements = ['同意退款', '同意退货退款', '同意退货']

/** A complaint about something that the merchant's shop sold, and what can be done about it where it stands. */
export function useCase() {
  const { list, mallO2oType } = paramOf('mall-user/refund-detail')
  const kind: StoreKind = Number(mallO2oType) === 1 ? 'o2o' : 'mall'
  const { order_id: orderid } = list as FullCase
  const page = reactive({ one: list as FullCase })
  const { busy, once } = useOnce<'step'>()

  async function load() {
    const fields = { shopid: stored('shopId'), orderid, type: kind }
    page.one = (await askQuietly<FullCase>('Mall_Merchant_Order/refundDetails', fields)) ?? page.one
  }

  /**
   * Everybody who shows the complaint hears of it, this page as well. It may show another one by now: buyers can take
   * theirs back and ask again.
   */
  const step = (url: string, fields = {}) =>
    once('step', async () => {
      const reply = await send(`Mall_Merchant_Refund_Order/${url}`, { id: page.one.id, orderid, ...fields })
      // The buyer may have been quicker, or the answer was lost on its way.
      if (!reply) return load()
      H.toast(reply.msg)
      H.sendEvent('matterSuccess')
    })

  async function agree() {
    const mainType = page.one.main_type
    const content = agreements[Number(mainType)] ?? agreements[0]
    if (!(await confirm({ content, btn: ['取消', '确认'] }))) return
    await step(kind === 'o2o' ? 'o2oOperation' : 'operation', { isagree: 2, mainType })
  }

  const write = (more = {}) =>
    openPage('mall-user/refuse-refund-reason', { list: page.one, mallO2oType, ...more }, { reload: true })

  const refuse = (text: string): Action => ({ text, run: () => write() })
  const agreeToMoney: Action = { text: '同意退款', run: agree }
  /** The buyer has to know where the goods go. */
  const takeBack = (text: string): Action => ({
    text,
    run: () => openPage('mall-user/merchant-receiving-address', { list: page.one }),
  })
  const follow: Action = { text: '查看物流', run: () => openPage('mall/logistics-info', { orderid }) }
  const receive: Action = { text: '确认收货', run: () => step('receiving') }

  const actions: Partial<Record<string, Action[]>> = {
    申请退款中: [refuse('拒绝退款'), agreeToMoney],
    '同意退款,待退款': [{ text: '执行退款', run: () => step(kind === 'o2o' ? 'o2oOrderRefund' : 'orderRefund') }],
    申请退货退款中: [refuse('拒绝'), takeBack('同意')],
    '同意退货,等待买家发货': [follow, receive],
    '买家已发货,待商家收货': [follow, receive],
    '商家确认收货,待退款': [refuse('拒绝退款'), agreeToMoney],
    申请换货中: [refuse('拒绝换货'), takeBack('同意换货')],
    '同意换货,等待买家发货': [follow, receive],
    '商家确认收货,等待重新发货': [
      {
        text: '发货',
        run: () => openPage('mall-user/refund-deliver-goods', { list: page.one }, { name: 'deliver-goods' }),
      },
    ],
    '已成功发货,等待买家收货': [follow],
    '买家成功收货,换货完成': [follow],
  }

  const state = computed(() => caseState(kind, page.one))

  /** Customer service waits for an answer, which the merchant gives once. */
  const isAsked = computed(() => Number(page.one.is_intervention) === 1 && !page.one.intervention_shop_reply)
  const possible = computed((): Action[] => [
    ...(actions[state.value] ?? []),
    ...(isAsked.value ? [{ text: '介入回复', run: () => write({ type: 'intervene' }) }] : []),
  ])

  on('matterSuccess', load)
  keepFresh(load)
  void load()
  // Lists show the complaints from now on.
  H.sendEvent('matterSuccess')
  return { page, state, possible, busy }
}
