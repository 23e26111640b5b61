import { H, parseJson } from '@/engine/page'
import { isOn, openQqChat, pelDoinitMeiQiaVux, type Value } from '@/core'
import type { StoreContacts } from './record'

/** Opens the chat with a store's customer service, or says that it has none. */
export function chatWithStore({ app_key, service_id }: StoreContacts, refusal = '该店铺暂未设置客服') {
  if (app_key && service_id) return void pelDoinitMeiQiaVux(app_key, service_id)
  H.toast(refusal, 'bottom', 3000)
}

const openQq = ({ qq }: StoreContacts) => (Number(qq) ? openQqChat(qq!) : H.toast('该店铺暂未设置QQ客服'))

export interface ContactWay {
  name: string
  icon: string
  open: (store: StoreContacts) => unknown
}

const ways: Record<'mq_service' | 'qq_service', ContactWay> = {
  mq_service: {
    name: '美洽客服',
    icon: '\ue971',
    open: (store) => chatWithStore(store, '该店铺暂未设置美洽客服'),
  },
  qq_service: { name: 'QQ客服', icon: '\uea77', open: openQq },
}

/** The ways to customer service that a store has switched on. */
export function waysTo({ service_type }: StoreContacts): ContactWay[] {
  const offered = parseJson<Partial<Record<keyof typeof ways, Value>>>(service_type) ?? {}
  return Object.entries(ways).flatMap(([key, way]) => (isOn(offered[key as keyof typeof ways]) ? way : []))
}
