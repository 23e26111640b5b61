import { computed, reactive } from 'vue'
import * as icons from '@icons'
import { on, paramOf } from '@/engine/page'
import { askQuietly, stored, useResource } from '@/core'
import type { StoreKind } from '../store'
import { caseState, isDismissed, type SoldCase, type SoldOrder } from './record'
import { newsOf, standOf, type Trace } from './stand'

/** One order that came to the merchant's shop, with its parcel and the complaint about it. */
export function useSoldOrder() {
  const { refundStatus, list, orderid, ...param } = paramOf('mall-user/matter-order-details')
  const type: StoreKind = param.type === 'o2o' ? 'o2o' : 'mall'
  const id = (refundStatus && list?.order_id) || orderid

  const state = reactive({
    /** A list of complaints has told of it already. */
    complaint: (refundStatus ? list : undefined) as SoldCase | undefined,
    news: undefined as ReturnType<typeof newsOf>,
    /** Whether the server has been asked for a complaint: an order with one isn't shown without it. */
    isWhole: false,
  })
  const known = useResource<SoldOrder>('mall_order/details', { type, orderId: id }, { onLook: complete })
  const order = computed(() => (state.isWhole ? known.data : undefined))
  const complaint = computed(() => (state.complaint ? caseState(type, state.complaint) : ''))
  const stand = computed(() => {
    if (complaint.value === '退款成功') return { text: complaint.value, icon: icons.checkCircleFilled }
    return order.value && standOf(type, order.value)
  })
  /** Nothing is sent as long as the buyer may get their money back. */
  const isToShip = computed(
    () => type === 'mall' && order.value?.status === 2 && (!complaint.value || isDismissed(complaint.value)),
  )

  async function complete(found: SoldOrder) {
    void loadNews()
    const asked = loadCase()
    if (Number(found.refunds_status)) await asked
    state.isWhole = true
    if (stand.value?.isOver) void moveOn(found)
  }

  /** What comes of it is seen at the next look. */
  const moveOn = ({ status }: SoldOrder) =>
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
    state.complaint = (await askQuietly<SoldCase>('Mall_Merchant_Order/refundData', fields)) ?? state.complaint
  }

  on('matterDeliverSuccess', known.load)
  return { id, type, state, order, footer: known.footer, load: known.load, stand, complaint, isToShip }
}
