import { H } from '@/engine/page'

/** The windows on the way from an order to a step in its case. */
const road = ['mall-order-details', 'mall-refund-service', 'mall-refund-details']

/**
 * After a step of the buyer's the list of orders is where they go on. The windows on the way show what was before, so they
 * go at once; the one in front stays as long as its own message is read.
 */
export function closeRoad() {
  H.sendEvent('mallOrderList')
  road.forEach(H.closeWin)
}
