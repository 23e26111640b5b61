import { computed, reactive } from 'vue'
import { H, on, paramOf } from '@/engine/page'
import { askQuietly, confirm, keepFresh, openPage, send, stored, type Value } from '@/core'
import { useOnce } from '@/kit'
import type { StoreKind } from '../store'
import { caseState, type SoldCase } from './record'

/** An after-sale case with all details. */
interface FullCase extends SoldCase {
  reasons_refund: string
  refund_price: Value
  /** The addresses of the buyer's pictures, separated by commas. */
  refund_img: string
  /** When the buyer opened the case, in Unix seconds. */
  mall_create_time: Value
  /** The merchant's reply to customer service. */
  intervention_shop_reply: string
}

interface Action {
  text: string
  run: () => unknown
}

/** The texts for the merchant's agreement, by the kind of case. */
const agreements = ['同意退款', '同意退货退款', '同意退货']

/** An after-sale case of the merchant's shop, with the actions that are possible in its present state. */
export function useCase() {
  const { list, mallO2oType } = paramOf('mall-user/refund-detail')
  const kind: StoreKind = Number(mallO2oType) === 1 ? 'o2o' : 'mall'
  const { order_id: orderid } = list as FullCase
  const page = reactive({ claim: list as FullCase })
  const { busy, once } = useOnce<'step'>()

  async function load() {
    const fields = { shopid: stored('shopId'), orderid, type: kind }
    page.claim = (await askQuietly<FullCase>('Mall_Merchant_Order/refundDetails', fields)) ?? page.claim
  }

  /**
   * Sends a step of the merchant. Afterwards all pages that show the case load it again, also this one. It may get
   * another case then, because buyers can withdraw a case and open a new one.
   */
  const sendStep = (url: string, fields = {}) =>
    once('step', async () => {
      const reply = await send(`Mall_Merchant_Refund_Order/${url}`, { id: page.claim.id, orderid, ...fields })
      if (reply) {
        H.toast(reply.msg)
        H.sendEvent('matterSuccess')
      }
      // The buttons wait for the new state. Without a good reply the buyer may have changed the case, or the answer was lost.
      await load()
    })

  async function agree() {
    const mainType = page.claim.main_type
    const content = agreements[Number(mainType)] ?? agreements[0]
    if (!(await confirm({ content, btn: ['取消', '确认'] }))) return
    await sendStep(kind === 'o2o' ? 'o2oOperation' : 'operation', { isagree: 2, mainType })
  }

  const openReasonForm = (more = {}) =>
    openPage('mall-user/refuse-refund-reason', { list: page.claim, mallO2oType, ...more }, { reload: true })

  const refuse = (text: string): Action => ({ text, run: () => openReasonForm() })
  const agreeToMoney: Action = { text: '同意退款', run: agree }
  /** Agrees to a return or an exchange. The merchant enters the address for the goods first. */
  const takeBack = (text: string): Action => ({
    text,
    run: () => openPage('mall-user/merchant-receiving-address', { list: page.claim }),
  })
  const follow: Action = { text: '查看物流', run: () => openPage('mall/logistics-info', { orderid }) }
  const receive: Action = { text: '确认收货', run: () => sendStep('receiving') }

  const actions: Partial<Record<string, Action[]>> = {
    申请退款中: [refuse('拒绝退款'), agreeToMoney],
    '同意退款,待退款': [{ text: '执行退款', run: () => sendStep(kind === 'o2o' ? 'o2oOrderRefund' : 'orderRefund') }],
    申请退货退款中: [refuse('拒绝'), takeBack('同意')],
    '同意退货,等待买家发货': [follow, receive],
    '买家已发货,待商家收货': [follow, receive],
    '商家确认收货,待退款': [refuse('拒绝退款'), agreeToMoney],
    申请换货中: [refuse('拒绝换货'), takeBack('同意换货')],
    '同意换货,等待买家发货': [follow, receive],
    '商家确认收货,等待重新发货': [
      {
        text: '发货',
        run: () => openPage('mall-user/refund-deliver-goods', { list: page.claim }, { name: 'deliver-goods' }),
      },
    ],
    '已成功发货,等待买家收货': [follow],
    '买家成功收货,换货完成': [follow],
  }

  const state = computed(() => caseState(kind, page.claim))

  /** Whether customer service waits for the merchant's reply. The merchant can reply once. */
  const isAsked = computed(() => Number(page.claim.is_intervention) === 1 && !page.claim.intervention_shop_reply)
  const possibleActions = computed((): Action[] => [
    ...(actions[state.value] ?? []),
    ...(isAsked.value ? [{ text: '介入回复', run: () => openReasonForm({ type: 'intervene' }) }] : []),
  ])

  on('matterSuccess', load)
  keepFresh(load)
  void load()
  // The order list switches to its tab with the cases.
  H.sendEvent('matterSuccess')
  return { page, state, possibleActions, busy }
}
