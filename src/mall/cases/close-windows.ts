import { H } from '@/engine/page'

/** The windows between the order list and the forms of a case. */
const caseWindows = ['mall-order-details', 'mall-refund-service', 'mall-refund-details']

/**
 * Returns the buyer to the order list after a form of the case was sent. The windows in between show old data, so they
 * close at once. The form closes by itself, when the buyer has read its message.
 */
export function closeCaseWindows() {
  H.sendEvent('mallOrderList')
  caseWindows.forEach(H.closeWin)
}
