import { engine } from '@/engine/page'
import type { WxPayParams } from '@/engine/partners/types'

export type { WxPayParams }

/** Pays an order with Alipay. `code` is "9000" if it was paid. */
export function aliPayPlus(orderInfo: string) {
  return engine.partners.payment.alipay(orderInfo)
}

/** Pays an order with WeChat Pay. `status` is true if it was paid. `code` is -2 if the user cancelled. */
export function wxPay({ orderId, mchId, nonceStr, timeStamp, package: value, sign }: WxPayParams) {
  return engine.partners.payment.wechat({ orderId, mchId, nonceStr, timeStamp, package: value, sign })
}
