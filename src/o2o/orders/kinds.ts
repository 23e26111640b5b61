import { ask, openPage, type Value } from '@/core'
import { isUndisputed, localState, mallState, type MallOrderRecord } from '@/mall'

/** A button below an order in the list. The last button that an order has is the main one. */
export interface Action {
  text: string
  isFor: (order: MallOrderRecord) => boolean
  /** A call that changes the order. `done` is the toast after it, `changes` are the order's new fields. */
  call?: { url: string; done: string; changes: Partial<MallOrderRecord> }
  open?: (order: MallOrderRecord) => unknown
}

/** What differs between the orders of the mall and those of shops nearby. */
export interface OrderKind {
  type: 'mall' | 'o2o'
  /** The event after which the list is loaded again. */
  news: 'mallOrderList' | 'o2oOrderList'
  /** The tabs, and the `orderStatus` that each requests. Some codes mean another status for local shops. */
  tabs: [text: string, code: string][]
  state: (order: MallOrderRecord) => string
  openOrder: (order: MallOrderRecord) => void
  openStore: (order: MallOrderRecord) => void
  /** Shows the way to the shop. Only local shops have it. */
  navigate?: (order: MallOrderRecord) => unknown
  actions: Action[]
}

const hasStatus =
  (...statuses: number[]) =>
  (order: MallOrderRecord) =>
    isUndisputed(order) && statuses.includes(order.status)

const isReviewed = ({ comment_status }: MallOrderRecord) => Number(comment_status) === 1

const review =
  (type: OrderKind['type']) =>
  ({ id, title, img, goods_attr }: MallOrderRecord) =>
    openPage('o2o-mall/publish-evaluate', { type, orderid: id, goods: { title, img, goods_attr } })

const openMallOrder = ({ id, status }: MallOrderRecord) => openPage('mall/mall-order-details', { orderId: id, status })

const mall: OrderKind = {
  type: 'mall',
  news: 'mallOrderList',
  tabs: [
    ['全部', 'all'],
    ['待付款', 'payment'],
    ['待发货', 'delivery'],
    ['待收货', 'complete'],
    ['待评价', 'failure'],
    ['退款/售后', 'refund'],
  ],
  state: mallState,
  openOrder: openMallOrder,
  openStore: ({ store_id }) => openPage('mall/mall-shop', { store_id }),
  actions: [
    {
      text: '延长收货',
      isFor: (order) => hasStatus(3)(order) && Number(order.is_delay) === 0,
      call: { url: 'mall_order_operation/delayConfirmreceipt', done: '延长收货成功', changes: { is_delay: 1 } },
    },
    { text: '查看物流', isFor: hasStatus(3), open: ({ id }) => openPage('mall/logistics-info', { orderid: id }) },
    {
      text: '确认收货',
      isFor: hasStatus(3),
      call: { url: 'mall_order_operation/confirmreceipt', done: '确认收货成功', changes: { status: 4 } },
    },
    { text: '去评价', isFor: (order) => hasStatus(4, 5)(order) && !isReviewed(order), open: review('mall') },
    { text: '查看订单', isFor: (order) => !isUndisputed(order) || hasStatus(1, 2)(order), open: openMallOrder },
  ],
}

const openLocalOrder = ({ id, status }: MallOrderRecord) =>
  openPage('o2o/order-details', { id, status }, { name: 'o2o-order-details' })

/** Lets the user choose a map app, which shows the way to the shop of an order. */
export async function navigate({ id }: Pick<MallOrderRecord, 'id'>) {
  const place = await ask<{ address: string; lng: Value; lat: Value }>('mall_order/getLocation', { id })
  if (place) openPage('layer/bmap-comfirm', place, { name: 'bmap-comfirm' })
}

const local: OrderKind = {
  type: 'o2o',
  news: 'o2oOrderList',
  tabs: [
    ['全部', 'all'],
    ['待付款', 'payment'],
    ['待使用', 'complete'],
    ['待评价', 'failure'],
    ['退款/售后', 'refund'],
  ],
  state: localState,
  openOrder: openLocalOrder,
  openStore: ({ store_id }) => openPage('o2o/o2o-shop', { store_id }),
  navigate,
  actions: [
    {
      text: '再来一单',
      isFor: hasStatus(4),
      open: ({ goods }) => openPage('o2o/goods-details', { id: goods.goods_id }, { name: 'o2o-goods-details' }),
    },
    { text: '去评价', isFor: (order) => hasStatus(4, 5)(order) && !isReviewed(order), open: review('o2o') },
    { text: '去使用', isFor: hasStatus(2, 3), open: openLocalOrder },
    {
      text: '退款进度',
      isFor: (order) => !isUndisputed(order),
      open: (order) => openPage('o2o/refund', { goods: order }, { name: 'o2o-refund' }),
    },
  ],
}

export const kinds = { mall, o2o: local }
