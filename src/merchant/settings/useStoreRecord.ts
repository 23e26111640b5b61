import { callServer, openPage, pelDoisNullVux, useResource, type Value } from '@/core'
import { H, on } from '@/engine/page'
import { usePicture, type PickedPicture } from '@/kit'
import type { StoreKind } from '../store'

const saving = 'Mall_Merchant_Order/storeEdit'

type Fields = Partial<Record<string, Value>>

/**
 * The record of the merchant (`shop`) or of one of their shops. Each field is changed and saved separately.
 *
 *     const { store, text, change, picture } = useStoreRecord('mall')
 */
export function useStoreRecord(kind: 'shop' | StoreKind) {
  const store = useResource<Fields>('Mall_Merchant_Order/store', { shoptype: kind }, { missing: '暂无店铺' })
  on('siteSuccess', store.load)

  const text = (type: string) => {
    const value = store.data?.[type]
    return pelDoisNullVux(value) ? '' : String(value)
  }

  /** Opens the page on which the merchant types a new value. */
  const change = (title: string, type: string) =>
    openPage('user/common-site-win', {
      title,
      type,
      url: saving,
      shoptype: kind,
      id: text('id'),
      value: text(type),
      matter: 1,
      import: 'input',
    })

  async function save(type: string, list: Value): Promise<boolean> {
    const reply = await callServer(saving, { shoptype: kind, id: text('id'), type, list, edit: 1 })
    if (!reply) return false
    H.toast(reply.msg)
    return reply.code === 1
  }

  /** A picture of the record. It is saved as soon as the merchant has chosen it. */
  const picture = (type: string, position: string, picked?: PickedPicture) =>
    usePicture(position, (address) => save(type, address), picked)

  return { store, text, change, save, picture }
}
