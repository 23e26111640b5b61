import { callServer } from '@/core'
import type { Plain } from '@/engine/page'
import { payOutside, useSubmit } from '@/kit'
import type { WebFunctions } from '../bridge'
import { showToast } from './fields'

/** Fields that the app itself adds to every call. Web pages can't set them. */
const appFields = 'uid token loginTime timestamp terminalType version signToken unionid s'.split(' ')

/** Starts a payment, unless one is running: a web page may call this each time that its button is tapped. */
const { submit: pay } = useSubmit(async (way: 1 | 2, url: string, fields: Plain) => {
  const allowed = Object.entries(fields).filter(([name]) => !appFields.includes(name))
  const reply = await callServer(url, Object.fromEntries(allowed))
  const outcome = reply && (await payOutside(way, reply.data))
  if (outcome) showToast(outcome === 'paid' ? '支付成功' : '支付失败')
})

export const payment: WebFunctions = {
  wxpay: (fields) => pay(2, 'outside_pay/getwxInfo', fields),
  zhipay: (fields) => pay(1, 'outside_pay/getzhiInfo', fields),
}
