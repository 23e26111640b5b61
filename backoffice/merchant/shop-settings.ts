import { isUpload } from '../core/uploads.ts'
import type { UserCall } from '../endpoints.ts'
import { localTree, wayTo } from '../goods/branches.ts'
import { storeRecord } from '../wares/records.ts'
import { changeStore, type ShopChanges } from '../wares/shelves.ts'
import { own } from '../own.ts'
import type { OwnShop } from './own-shop.ts'

/** A shop with the fields that only its merchant sees. */
export function shopSettings(call: UserCall, { store }: OwnShop) {
  const { line, mobile, category, contact, email, returns } = store
  return {
    ...storeRecord(call, store),
    cid: category ?? '',
    cate_name: line,
    contacts: contact ?? call.user.realName,
    contact_mobile: mobile,
    email: email ?? '',
    return_linkman: returns?.name ?? '',
    return_mobile: returns?.mobile ?? '',
    status: 2,
  }
}

type Change = (value: string, shop: OwnShop) => ShopChanges | '' | false | undefined

const text = (value: string, most: number) => value.length <= most && value
const phone = (value: string) => /^\d[\d-]{4,19}$/.test(value) && value

/** For each field of the app, a function that turns a new value into changes to the shop. Falsy for an invalid value. */
const changes: Record<string, Change> = {
  shop_logo: (value, { store }) => isUpload(value) && { logo: { ...store.logo, upload: value } },
  shop_bg: (value) => isUpload(value) && { ground: value },
  shop_name: (value) => text(value, 30) && { name: value },
  shop_type: (value, { letter }) => letter === 'Z' && text(value, 20) && { line: value },
  cid(value, { letter }) {
    const category = letter === 'O' && wayTo(localTree, Number(value)).at(-1)
    return category && { category: category.id, line: category.name }
  },
  contacts: (value) => text(value, 20) && { contact: value },
  contact_mobile: (value) => phone(value) && { mobile: value },
  email: (value) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(value) && text(value, 100) && { email: value },
  return_linkman: (value, { store }) => text(value, 20) && { returns: { mobile: '', ...store.returns, name: value } },
  return_mobile: (value, { store }) => phone(value) && { returns: { name: '', ...store.returns, mobile: value } },
  app_key: (value, { store }) => text(value, 100) && { chat: { ...store.chat, key: value } },
  service_id: (value, { store }) => text(value, 100) && { chat: { ...store.chat, agent: value } },
  qq: (value) => /^\d{5,12}$/.test(value) && { qq: value },
}

/** Changes one field of a shop. Returns false if the new value is invalid. */
export function changeShop({ office, fields }: UserCall, shop: OwnShop): boolean {
  const { type = '', list = '' } = fields
  const change = list.trim() && own(changes, type)?.(list.trim(), shop)
  if (!change) return false
  changeStore(office, shop.store, change)
  return true
}
