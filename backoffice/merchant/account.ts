import { nicknames } from '../accounts/editing.ts'
import { hasProved, isMobile, takeCode, wrongCode } from '../accounts/sms.ts'
import type { Merchant, User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { isUpload } from '../core/uploads.ts'
import { confidential, endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { own } from '../own.ts'
import { ownShop } from './own-shop.ts'
import { changeShop, shopSettings } from './shop-settings.ts'

/** The merchant's public account. What the merchant hasn't changed comes from the user's own account. */
export const merchantAccount = ({ username, avatar, mobile, idCard, merchant }: User) => ({
  id: merchant?.shopId ?? '',
  username,
  avatar,
  mobile,
  cardid: idCard,
  ...merchant?.account,
})

/** Checks a new phone number for customers. Returns the reason to refuse it, or ''. */
function numberProblem(call: UserCall): string {
  const { office, user, fields } = call
  const { list: mobile } = fields
  const former = merchantAccount(user).mobile
  if (!isMobile(mobile)) return '请输入正确的手机号码'
  if (former && !hasProved(office, former)) return '请先验证原手机号'
  return takeCode(call, mobile) ? '' : wrongCode
}

const refused = '输入内容不符合要求'
const noShop = '店铺不存在'

/** Checks a new value for a field of the merchant's account. Returns the reason to refuse it, or ''. */
const problems: Record<keyof NonNullable<Merchant['account']>, (call: UserCall) => string> = {
  username: ({ fields: { list = '' } }) => (nicknames.test(list) ? '' : refused),
  avatar: ({ fields: { list } }) => (isUpload(list) ? '' : refused),
  mobile: numberProblem,
}

export const merchantAccounts = endpoints({
  /** The address of the merchants' website for computers. */
  'mall_tenants/checkapply': forUser(({ siteUrl }) => ok({ url: `${siteUrl}shopadmin` })),

  /** The merchant's account, or the settings of one of their shops. */
  'mall_merchant_order/store': forUser((call) => {
    const { user, siteUrl, fields } = call
    if (fields.shoptype !== 'shop') {
      const shop = ownShop(call, fields.shoptype)
      return shop ? ok(shopSettings(call, shop)) : refuse(noShop)
    }
    if (!user.merchant) return refuse(noShop)
    const account = merchantAccount(user)
    return ok({ ...account, avatar: absolute(siteUrl, account.avatar) })
  }),

  'mall_merchant_order/storeEdit': confidential(
    forUser((call) => {
      const { merchant } = call.user
      const { shoptype, id, type = '', list } = call.fields
      if (shoptype !== 'shop') {
        const shop = ownShop(call, shoptype)
        if (!shop || id !== shop.store.id) return refuse(noShop)
        return changeShop(call, shop) ? ok('', '保存成功') : refuse(refused)
      }
      if (!merchant || id !== merchant.shopId) return refuse(noShop)
      const problem = own(problems, type)?.(call) ?? refused
      if (problem) return refuse(problem)
      merchant.account = { ...merchant.account, [type]: list }
      return ok('', '保存成功')
    }),
  ),
})
