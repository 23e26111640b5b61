import * as icons from '@icons'
import { H, parseJson } from '@/engine/page'
import { isOn, openQqChat, pelDoinitMeiQiaVux, type Value } from '@/core'
import type { StoreContacts } from './record'

/** Opens the chat with a store's customer service, or shows `refusal` if the store has none. */
export function chatWithStore({ app_key, service_id }: StoreContacts, refusal = '该店铺暂未设置客服') {
  if (app_key && service_id) return void pelDoinitMeiQiaVux(app_key, service_id)
  H.toast(refusal, 'bottom', 3000)
}

export interface ContactWay {
  name: string
  icon: string
  open: () => unknown
}

export const byChat = (open: () => unknown): ContactWay => ({ name: '美洽客服', icon: icons.service, open })

/** Opens a QQ chat. If `qq` is empty or 0, a tap shows `refusal`. */
export const byQq = (qq: Value | undefined, refusal: string): ContactWay => ({
  name: 'QQ客服',
  icon: icons.qq,
  open: () => (Number(qq) ? openQqChat(qq!) : H.toast(refusal)),
})

/** The ways to customer service that a store has switched on. */
export function waysTo(store: StoreContacts): ContactWay[] {
  const { mq_service, qq_service } =
    parseJson<Partial<Record<'mq_service' | 'qq_service', Value>>>(store.service_type) ?? {}
  return [
    ...(isOn(mq_service) ? [byChat(() => chatWithStore(store, '该店铺暂未设置美洽客服'))] : []),
    ...(isOn(qq_service) ? [byQq(store.qq, '该店铺暂未设置QQ客服')] : []),
  ]
}
