import type { Office } from '../office.ts'
import { merchantOf } from '../trade/orders.ts'
import type { Order } from '../trade/state.ts'
import { handOver, orderBehind } from '../trade/vouchers.ts'

/**
 * The clerk of a local shop scans the code on a buyer's phone. Returns the order, or the reason why it isn't handed over. In
 * shops of the app's merchants, the merchant has to scan it.
 */
export function scanVoucher(office: Office, text = ''): Order | string {
  const [site, buyer, code] = text.split(',')
  const order = site.startsWith('o2o') ? orderBehind(office, buyer, code) : undefined
  if (!order) return '屏幕上没有待使用的核销码'
  const merchant = merchantOf(office, order)
  if (merchant) return `这家店由${merchant.username}经营，请登录其账号扫码核销`
  return handOver(office, order, 'clock') ?? order
}
