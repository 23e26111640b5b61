import { engine } from '@/engine/page'
import type { WxPayParams } from '@/engine/partners/types'

export type { WxPayParams }

/** Hands an order that the server signed to Alipay. `code` "9000" is paid, anything else is not. */
export function aliPayPlus(orderInfo: string) {
  return engine.partners.payment.alipay(orderInfo)
}

/** Hands a prepared order to WeChat Pay: `status` true is paid; else `code` -2 tells that the user cancelled. */
export function wxPay({ orderId, mchId, nonceStr, timeStamp, package: value, sign }: WxPayParams) {
  return engine.partners.payment.wechat({ orderId, mchId, nonceStr, timeStamp, package: value, sign })
}
