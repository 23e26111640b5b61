/*
 * Opens the pages for a merchant's steps on an order, and tells from the order's record which
 * steps apply. Both checks need an order without an after-sale case.
 */
import { openPage } from '@/core'
import type { StoreKind } from '../store'
import { isReviewed, type Row, type SoldOrder } from './record'

type Id = SoldOrder['id']

export const changeAddress = (shoptype: StoreKind, orderId: Id) =>
  openPage('mall-user/merchant-address-edit', { title: '修改地址', shoptype, orderId })

export const ship = (shoptype: StoreKind, orderId: Id) =>
  openPage('mall-user/deliver-goods', { title: '发货', shoptype, orderId })

/** Opens the reviews of the goods in an order. */
export const openReviews = (type: StoreKind, { goods_id: id }: SoldOrder) =>
  openPage('o2o-mall/comment-win', { id, type }, { name: 'comment' })

/** Opens an after-sale case. */
export const openCase = (kind: StoreKind, id: Id, list: Row) =>
  openPage('mall-user/refund-detail', { id, list, mallO2oType: kind === 'o2o' ? 1 : 2 })

/**
 * The code may be a number or a string, so '0' counts as no case too. A text or a missing field
 * gives NaN and counts as a case.
 */
const hasNoCase = ({ refunds_status }: SoldOrder) => Number(refunds_status) === 0

/** Whether the merchant has to send the order. */
export const isToShip = (kind: StoreKind, order: SoldOrder) => kind === 'mall' && order.status === 2 && hasNoCase(order)

/**
 * Status 5 with `comment_status` '1' and `refunds_status` 0 passes; status 3 never does.
 */
export const hasReview = (order: SoldOrder) =>
  (order.status === 4 || order.status === 5) && hasNoCase(order) && isReviewed(order)
