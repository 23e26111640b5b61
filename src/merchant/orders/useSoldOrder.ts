import { computed, reactive } from 'vue'
import * as icons from '@icons'
import { on, paramOf } from '@/engine/page'
import { askQuietly, stored, useResource } from '@/core'
import type { StoreKind } from '../store'
import { caseState, isDismissed, type SoldCase, type SoldOrder } from './record'
import { newsOf, stateOf, type Trace } from './order-state'

/** An order of the merchant's shop, with its parcel and its after-sale case. */
export function useSoldOrder() {
  const { refundStatus, list, orderid, ...param } = paramOf('mall-user/matter-order-details')
  const type: StoreKind = param.type === 'o2o' ? 'o2o' : 'mall'
  const id = (refundStatus && list?.order_id) || orderid

  const state = reactive({
    /** The list of cases passes the case to the page. */
    claim: (refundStatus ? list : undefined) as SoldCase | undefined,
    news: undefined as ReturnType<typeof newsOf>,
    /** Whether the case is loaded. Orders that have a case are only shown together with it. */
    isComplete: false,
  })
  const resource = useResource<SoldOrder>('mall_order/details', { type, orderId: id }, { onData: complete })
  const order = computed(() => (state.isComplete ? resource.data : undefined))
  const caseText = computed(() => (state.claim ? caseState(type, state.claim) : ''))
  const orderState = computed(() => {
    if (caseText.value === '退款成功') return { text: caseText.value, icon: icons.checkCircleFilled }
    return order.value && stateOf(type, order.value)
  })
  /** Whether the merchant has to send the order. While a case is open they don't, as the buyer may get a refund. */
  const isToShip = computed(
    () => type === 'mall' && order.value?.status === 2 && (!caseText.value || isDismissed(caseText.value)),
  )

  async function complete(found: SoldOrder) {
    void loadNews()
    const loadingCase = loadCase()
    if (Number(found.refunds_status)) await loadingCase
    state.isComplete = true
    if (orderState.value?.isOver) void updateState(found)
  }

  /** Asks the server to update an order whose deadline has passed. The page shows the new state when it loads again. */
  const updateState = ({ status }: SoldOrder) =>
    status === 1
      ? askQuietly('mall_merchant_order/edit', { id, shoptype: type, type: 7 })
      : askQuietly(`${type}_order_operation/confirmreceipt`, { orderid: id })

  async function loadNews() {
    const parcel = await askQuietly<{ wuliu?: { result?: Trace } | '' }>('mall_order/logistics', {
      orderid: id,
    })
    if (parcel) state.news = parcel.wuliu ? newsOf(parcel.wuliu.result ?? {}) : undefined
  }

  async function loadCase() {
    const fields = { shopid: stored('shopId'), type, id }
    state.claim = (await askQuietly<SoldCase>('Mall_Merchant_Order/refundData', fields)) ?? state.claim
  }

  on('matterDeliverSuccess', resource.load)
  return { id, type, state, order, footer: resource.footer, load: resource.load, orderState, caseText, isToShip }
}
