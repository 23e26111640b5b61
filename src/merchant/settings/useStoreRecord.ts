import { callServer, openPage, pelDoisNullVux, useResource, type Value } from '@/core'
import { H, on } from '@/engine/page'
import { usePicture, type PickedPicture } from '@/kit'
import type { StoreKind } from '../store'

const saving = 'Mall_Merchant_Order/storeEdit'

type Fields = Partial<Record<string, Value>>

/**
 * What the server knows of the merchant, `shop`, or of one of their shops; and the ways to change it, one field at a time.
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

  /** Has the user type a new value. */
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

  /** A picture of the record, which is saved as soon as it is chosen. */
  const picture = (type: string, position: string, picked?: PickedPicture) =>
    usePicture(position, (address) => save(type, address), picked)

  return { store, text, change, save, picture }
}
