import { handIn, papersIn, paragraphs, startReviews, type Application } from '../accounts/applying.ts'
import { standardRules } from '../accounts/people.ts'
import type { User } from '../accounts/users.ts'
import { escaped } from '../drawing/svg.ts'
import { confidential, endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { openShop } from '../wares/shelves.ts'
import { notify } from '../messages/inbox.ts'
import { slice, type Office } from '../office.ts'

/** A member's application to become a merchant in the mall. */
interface MerchantApplication extends Application {
  /** "0": for themselves, "1": for a company. */
  type: string
}

const applications = slice('merchant-applications', () => ({ all: [] as MerchantApplication[] }))

export const merchantApplicationOf = (office: Office, { uid }: User) =>
  applications(office).all.find((application) => application.uid === uid)

/** Opens a shop for each approved applicant. */
startReviews(applications, '商家', (office, user, { uid, reason }) => {
  if (reason) return notify(office, user, { kind: 4, type: 'merchant', title: '商家入驻未通过', content: reason })
  // Not the real name: the contract promises that nothing from the papers is published.
  const name = `${user.username}的店铺`
  const store = openShop(office, { id: String(9_000_000 + uid), name })
  user.merchant = {
    status: 1,
    shopId: String(uid),
    mallStoreId: store.id,
    o2oStoreId: '',
    maySell: true,
    rules: { mall: { ...standardRules }, o2o: { ...standardRules } },
  }
  // Turns on push messages for merchants. The user can turn them off.
  user.push = [...new Set([...user.push.split(',').filter(Boolean), '5'])].join(',')
  const content = `您的店铺“${name}”已开通，可以在个人中心进入商家中心管理店铺。`
  notify(office, user, { kind: 4, type: 'merchant', title: '商家入驻审核通过', content })
})

const contract = paragraphs(
  '<strong>一、入驻资格</strong>',
  '1. 商家须为年满18周岁的中国大陆居民，或依法登记的企业。',
  '2. 商家保证所提交的证件真实、有效，并与本人或本企业一致。',
  '<strong>二、商品与服务</strong>',
  '1. 商家应如实描述商品，不得销售法律禁止流通的商品。',
  '2. 买家付款后，商家应在48小时内发货，并支持七天无理由退换。',
  '3. 商家应及时处理售后申请；逾期未回复客服介入的，平台支持买家的申请。',
  '<strong>三、结算</strong>',
  '1. 每笔订单按商品设置的比例支付推广佣金。',
  '2. 买家确认收货且售后期结束后，货款结算至商家余额，可随时申请提现。',
  '<strong>四、其他</strong>',
  '平台仅将证件信息用于入驻审核，不会向他人公开。',
)

const rules = paragraphs(
  '1. 资料提交后会尽快审核，结果将通过消息通知您。',
  '2. 请确保证件照片清晰、完整，四角齐全。',
  '3. 审核期间资料不能修改；未通过时可以修改后重新提交。',
)

const notes = paragraphs(
  '1. 在商家中心可以管理商品、订单和售后。',
  '2. 在电脑上登录商家后台，可以申请本地店铺。',
  '3. 请及时发货，并在买家申请售后后尽快处理。',
)

/** The papers of a merchant who never applied, because the office opened with their shop. They come from the account. */
const firstPapers = ({ uid, realName: name, mobile, idCard: cardid }: User): Partial<MerchantApplication> => ({
  uid,
  type: '0',
  name,
  mobile,
  cardid,
})

export const merchantApplications = endpoints({
  /** The user's application and its state. Without one, the reply is a refusal with the contract. */
  'mall_tenants/merchants': ({ office, user }) => {
    const application = user && merchantApplicationOf(office, user)
    if (!application && !user?.merchant) return refuse('您还没有申请入驻', 0, { contract })
    const { uid: id, due: _, reason = '', ...papers } = application ?? firstPapers(user)
    const status = user.merchant?.status ?? papers.status
    return ok({ ...papers, id, status, return_reason: escaped(reason), note: notes, auditpolicy: rules, contract })
  },

  mall_tenants: confidential(
    forUser(({ office, user, fields }) => {
      if (user.merchant) return refuse('您已经是商家')
      const isCompany = fields.type === '1'
      const application = { uid: user.uid, type: isCompany ? '1' : '0', ...papersIn(fields, isCompany) }
      return handIn(office, applications(office).all, application, isCompany)
    }),
  ),
})
