import type { Office } from '../office.ts'
import { merchantOf } from '../trade/orders.ts'
import type { Order } from '../trade/state.ts'
import { handOver, orderBehind } from '../trade/vouchers.ts'

/**
 * Somebody at the counter of a local shop scans what a buyer shows. Where a merchant of the app runs the shop, it is for
 * them to do. Returns the order, or why it isn't handed over.
 */
export function scanVoucher(office: Office, text = ''): Order | string {
  const [site, buyer, code] = text.split(',')
  const order = site.startsWith('o2o') ? orderBehind(office, buyer, code) : undefined
  if (!order) return '屏幕上没有待使用的核销码'
  const merchant = merchantOf(office, order)
  if (merchant) return `这家店由${merchant.username}经营，请登录其账号扫码核销`
  return handOver(office, order, 'clock') ?? order
}
