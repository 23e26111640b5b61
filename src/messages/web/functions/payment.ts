import { callServer } from '@/core'
import type { Plain } from '@/engine/page'
import { payOutside, useSubmit } from '@/kit'
import type { WebFunctions } from '../bridge'
import { say } from './fields'

/** What the app says of itself in every call. No page says it in the user's name. */
const ownFields = 'uid token loginTime timestamp terminalType version signToken unionid s'.split(' ')

/** One at a time: a page may ask as often as its button is tapped. */
const { submit: pay } = useSubmit(async (way: 1 | 2, url: string, fields: Plain) => {
  const told = Object.entries(fields).filter(([name]) => !ownFields.includes(name))
  const reply = await callServer(url, Object.fromEntries(told))
  const outcome = reply && (await payOutside(way, reply.data))
  if (outcome) say(outcome === 'paid' ? '支付成功' : '支付失败')
})

export const payment: WebFunctions = {
  wxpay: (fields) => pay(2, 'outside_pay/getwxInfo', fields),
  zhipay: (fields) => pay(1, 'outside_pay/getzhiInfo', fields),
}
