import { aliPayPlus, callServer, wxPay, type WxPayParams } from '@/core'
import type { Plain } from '@/engine/page'
import type { WebFunctions } from '../bridge'
import { say } from './fields'

/** What the app says of itself in every call. No page says it in the user's name. */
const ownFields = 'uid token loginTime timestamp terminalType version signToken unionid s'.split(' ')

const order = async <Order>(url: string, fields: Plain) => {
  const told = Object.entries(fields).filter(([name]) => !ownFields.includes(name))
  return callServer<Order>(url, Object.fromEntries(told))
}

const tell = (isPaid: boolean) => say(isPaid ? '支付成功' : '支付失败')

export const payment: WebFunctions = {
  async wxpay(fields) {
    const reply = await order<WxPayParams>('outside_pay/getwxInfo', fields)
    if (reply) tell(Boolean(reply.data) && (await wxPay(reply.data)).status)
  },
  async zhipay(fields) {
    const reply = await order<string>('outside_pay/getzhiInfo', fields)
    if (reply) tell(Boolean(reply.data) && (await aliPayPlus(reply.data)).code === '9000')
  },
}
