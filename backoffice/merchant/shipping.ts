import { endsWithAccount } from '../accounts/closing.ts'
import { allUsers, type User } from '../accounts/users.ts'
import { confidential, endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { courierByName } from '../mall/parcels.ts'
import { declareSender } from '../trade/customer-service.ts'
import { findStore } from '../wares/shelves.ts'
import { own } from '../own.ts'
import { slice, type Office } from '../office.ts'

/** Who sends the parcels of a shop, by the names that the app has for it. */
type Setting = 'name' | 'mobile' | 'shop_name' | 'address' | 'express_company' | 'express_id' | 'express_api'

type Shipping = Partial<Record<Setting, string>>

/** What merchants have set, by shop. */
const settings = slice('shipping', () => ({ shops: {} as Partial<Record<string, Shipping>> }))

endsWithAccount((office) => {
  const { shops } = settings(office)
  for (const id of Object.keys(shops))
    if (!allUsers(office).some(({ merchant }) => merchant?.shopId === id)) delete shops[id]
})

const longest = 200

/** What is kept of a value; nothing when it can't be one. */
const kept: Record<Setting, (text: string) => string> = {
  name: (text) => text,
  mobile: (text) => (/^[\d-]{5,20}$/.test(text) ? text : ''),
  shop_name: (text) => text,
  address: (text) => text,
  express_company: (text) => courierByName(text)?.express_name ?? '',
  express_id: (text) => text,
  // Parcels are followed here without that service, so nobody needs more of its key than to know it again.
  express_api: (text) => `******${text.slice(-4)}`,
}

/** How a merchant's shop in the mall sends things, as long as nobody says otherwise. */
function shippingOf(office: Office, { merchant, mobile, realName }: User): Shipping {
  const store = findStore(office, merchant?.mallStoreId)
  const usual: Shipping = { name: realName, mobile, shop_name: store?.name, address: store?.address }
  return { ...usual, ...settings(office).shops[merchant?.shopId ?? ''] }
}

declareSender(shippingOf)

/** Who carries the parcels of a merchant's shop, if they have chosen somebody. */
export const usualCourier = (office: Office, user: User) => courierByName(shippingOf(office, user).express_company)

export const merchantShipping = endpoints({
  /** Reads the settings, or with `edit` changes one of them. */
  'mall_merchant_order/logisticsSet': confidential(
    forUser(({ office, user, fields: { id, type, edit, list = '' } }) => {
      const shopid = user.merchant?.shopId
      if (!shopid) return refuse('店铺不存在')
      if (edit !== '1') return ok({ shopid, ...shippingOf(office, user) })

      const value = own(kept, type)?.(list.trim().slice(0, longest))
      if (id !== shopid || !list.trim() || !value) return refuse('输入内容不符合要求')
      const { shops } = settings(office)
      shops[shopid] = { ...shops[shopid], [type]: value }
      return ok('', '保存成功')
    }),
  ),
})
