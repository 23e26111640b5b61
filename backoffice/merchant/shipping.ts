import { endsWithAccount } from '../accounts/closing.ts'
import { allUsers, type User } from '../accounts/users.ts'
import { confidential, endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { courierByName } from '../mall/parcels.ts'
import { declareSender } from '../trade/customer-service.ts'
import { findStore } from '../wares/shelves.ts'
import { own } from '../own.ts'
import { slice, type Office } from '../office.ts'

/** The settings for the parcels of a shop, by the app's names: the sender, and the courier with the shop's account there. */
type Setting = 'name' | 'mobile' | 'shop_name' | 'address' | 'express_company' | 'express_id' | 'express_api'

type Shipping = Partial<Record<Setting, string>>

/** The settings that merchants have changed, by the id of the shop. */
const settings = slice('shipping', () => ({ shops: {} as Partial<Record<string, Shipping>> }))

endsWithAccount((office) => {
  const { shops } = settings(office)
  for (const id of Object.keys(shops))
    if (!allUsers(office).some(({ merchant }) => merchant?.shopId === id)) delete shops[id]
})

const longest = 200

/** Turns a new value into the one that is stored. Returns '' if the value is invalid. */
const toStore: Record<Setting, (text: string) => string> = {
  name: (text) => text,
  mobile: (text) => (/^[\d-]{5,20}$/.test(text) ? text : ''),
  shop_name: (text) => text,
  address: (text) => text,
  express_company: (text) => courierByName(text)?.express_name ?? '',
  express_id: (text) => text,
  // The secret key of a service that follows parcels. The server doesn't use that service, so it stores only the end of the
  // key, by which the merchant recognises it.
  express_api: (text) => `******${text.slice(-4)}`,
}

/** The settings for the parcels of a merchant. Those that the merchant hasn't changed come from the account and the shop. */
function shippingOf(office: Office, { merchant, mobile, realName }: User): Shipping {
  const store = findStore(office, merchant?.mallStoreId)
  const usual: Shipping = { name: realName, mobile, shop_name: store?.name, address: store?.address }
  return { ...usual, ...settings(office).shops[merchant?.shopId ?? ''] }
}

declareSender(shippingOf)

/** The courier that a merchant has chosen for all parcels; `undefined` if there is none. */
export const usualCourier = (office: Office, user: User) => courierByName(shippingOf(office, user).express_company)

export const merchantShipping = endpoints({
  /** Reads the settings, or with `edit` changes one of them. */
  'mall_merchant_order/logisticsSet': confidential(
    forUser(({ office, user, fields: { id, type, edit, list = '' } }) => {
      const shopid = user.merchant?.shopId
      if (!shopid) return refuse('店铺不存在')
      if (edit !== '1') return ok({ shopid, ...shippingOf(office, user) })

      const value = own(toStore, type)?.(list.trim().slice(0, longest))
      if (id !== shopid || !list.trim() || !value) return refuse('输入内容不符合要求')
      const { shops } = settings(office)
      shops[shopid] = { ...shops[shopid], [type]: value }
      return ok('', '保存成功')
    }),
  ),
})
