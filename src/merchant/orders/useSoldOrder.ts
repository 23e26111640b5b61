import { computed, reactive } from 'vue'
import { expose, on, paramOf } from '@/engine/page'
import { askQuietly, pelDoajaxRequestVux, stored } from '@/core'
import type { PageStand } from '@/kit'
import type { StoreKind } from '../store'
import { caseState, isDismissed, type SoldCase, type SoldOrder } from './record'
import { newsOf, standOf, type Trace } from './stand'

/** One order that came to the merchant's shop, with its parcel and the complaint about it. */
export function useSoldOrder() {
  const { refundStatus, list, orderid, ...param } = paramOf('mall-user/matter-order-details')
  const type: StoreKind = param.type === 'o2o' ? 'o2o' : 'mall'
  const id = (refundStatus && list?.order_id) || orderid

  const state = reactive({
    order: undefined as SoldOrder | undefined,
    /** A list of complaints has told of it already. */
    complaint: (refundStatus ? list : undefined) as SoldCase | undefined,
    news: undefined as ReturnType<typeof newsOf>,
    page: 'loading' as PageStand,
  })
  const complaint = computed(() => (state.complaint ? caseState(type, state.complaint) : ''))
  const stand = computed(() => {
    if (complaint.value === '退款成功') return { text: complaint.value, icon: '\ue91b' }
    return state.order && standOf(type, state.order)
  })
  /** Nothing is sent as long as the buyer may get their money back. */
  const isToShip = computed(
    () => type === 'mall' && state.order?.status === 2 && (!complaint.value || isDismissed(complaint.value)),
  )

  async function loadOrder() {
    const known = loadCase()
    const reply = await pelDoajaxRequestVux<SoldOrder>('mall_order/details', 'GET', { type, orderId: id })
    // How it stands is told by the complaint as well.
    if (reply?.code === 1 && Number(reply.data.refunds_status)) await known
    if (!reply) return void (state.page === 'loading' && (state.page = 'silent'))
    state.order = reply.code === 1 ? reply.data : undefined
    state.page = state.order ? 'known' : 'missing'
    if (stand.value?.isOver) void moveOn(state.order!)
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

  const load = () => Promise.all([loadNews(), loadOrder()])

  expose({ pelDoviewappearEventListenerVux: load })
  on('matterDeliverSuccess', loadOrder)
  on('unanswered', loadOrder)
  void load()
  return { id, type, state, stand, complaint, isToShip, load }
}
