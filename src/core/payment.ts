import { engine } from '@/engine/page'
import type { WxPayParams } from '@/engine/partners/types'

export type { WxPayParams }

type WechatAnswer = Awaited<ReturnType<typeof engine.partners.payment.wechat>>

/** Hands an order that the server signed to Alipay. `code` "9000" is paid, anything else is not. */
export async function aliPayPlus(orderInfo: string, callback?: (answer: { code: string }) => void) {
  const answer = await engine.partners.payment.alipay(orderInfo)
  callback?.(answer)
  return answer
}

/** Hands a prepared order to WeChat Pay: `status` true is paid; else `code` -2 tells that the user cancelled. */
export async function wxPay(order: WxPayParams, callback?: (answer: WechatAnswer) => void) {
  const { orderId, mchId, nonceStr, timeStamp, package: value, sign } = order
  const answer = await engine.partners.payment.wechat({ orderId, mchId, nonceStr, timeStamp, package: value, sign })
  callback?.(answer)
  return answer
}
