import { standardRules } from '../accounts/people.ts'
import { isMobile } from '../accounts/sms.ts'
import { userByUid, type User } from '../accounts/users.ts'
import { isUpload } from '../core/uploads.ts'
import { escaped } from '../drawing/svg.ts'
import { confidential, endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { openShop } from '../mall/shelves.ts'
import { notify } from '../messages/inbox.ts'
import { asTimePasses, slice, type Office } from '../office.ts'

/** Who somebody is, and the pictures that prove it. */
interface Papers {
  /** "0" sells in their own name, "1" for a company. */
  type: string
  name: string
  mobile: string
  cardid: string
  company_name: string
  positive_card_img: string
  back_card_img: string
  hoid_card_img: string
  license_img: string
}

/** Somebody's wish to sell in the mall. Each user has one; who is refused writes it anew. */
interface Application extends Papers {
  uid: number
  /** 0 waits for its review, 1 approved, 2 refused. */
  status: 0 | 1 | 2
  /** Why it was refused. */
  reason: string
  /** When the operator's people look at it, in seconds. */
  due?: number
}

const applications = slice('merchant-applications', () => ({ all: [] as Application[] }))

const applicationOf = (office: Office, { uid }: User) => applications(office).all.find((one) => one.uid === uid)

const patience = 10 * 60

/** Numbers of identity cards hold the day of birth. */
function isGrownUp(office: Office, cardid: string): boolean {
  const [, year, month, day] = /^\d{6}(\d{4})(\d\d)(\d\d)/.exec(cardid)!.map(Number)
  const birth = new Date(year, month - 1, day)
  const isDay = birth.getMonth() === month - 1 && birth.getDate() === day
  return isDay && year > 1900 && new Date(year + 18, month - 1, day).getTime() <= office.now()
}

/** What the operator's people find wrong with an application; nothing when they approve it. */
function objection(office: Office, { uid, cardid }: Application): string | undefined {
  if (userByUid(office, uid)?.state !== 'active') return '该账号已停用。'
  if (!isGrownUp(office, cardid)) return '身份证号与证件照片不符，请核对后重新提交。入驻商家须年满18周岁。'
  const others = applications(office).all.filter((other) => other.uid !== uid && other.status === 1)
  if (others.some((other) => other.cardid === cardid)) return '该身份证已用于其他商家，每人只能入驻一次。'
}

/** Decides about an application. Whoever is approved has a shop from then on. */
function review(office: Office, one: Application) {
  const user = userByUid(office, one.uid)!
  const reason = objection(office, one) ?? ''
  delete one.due
  Object.assign(one, { reason, status: reason ? 2 : 1 })
  if (reason) return notify(office, user, { kind: 4, type: 'merchant', title: '商家入驻未通过', content: reason })

  const name = one.company_name || `${one.name}的店铺`
  const store = openShop(office, { id: String(9_000_000 + one.uid), name, mobile: one.mobile })
  user.merchant = {
    ...{ status: 1, shopId: String(one.uid), mallStoreId: store.id, o2oStoreId: '', maySell: true },
    rules: structuredClone({ mall: standardRules, o2o: standardRules }),
  }
  // Merchants hear of their orders, unless they say otherwise.
  user.push = [...new Set([...user.push.split(',').filter(Boolean), '5'])].join(',')
  const content = `您的店铺“${name}”已开通，可以在个人中心进入商家中心管理店铺。`
  notify(office, user, { kind: 4, type: 'merchant', title: '商家入驻审核通过', content })
}

asTimePasses((office) => {
  const due = applications(office).all.filter((one) => one.due !== undefined && one.due <= office.seconds())
  for (const one of due) office.at(one.due! * 1000, () => review(office, one))
})

const paragraphs = (...lines: string[]) => escaped(lines.map((line) => `<p>${line}</p>`).join(''))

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

const pictures = ['positive_card_img', 'back_card_img', 'hoid_card_img'] as const

/** What is wrong with what somebody filled in; nothing when it can be reviewed. */
function mistake(papers: Papers): string | undefined {
  if (!/^[一-龥·]{2,20}$/.test(papers.name)) return '请输入真实姓名'
  if (!isMobile(papers.mobile)) return '请输入正确手机号'
  if (!/^\d{17}[\dX]$/.test(papers.cardid)) return '请输入正确格式身份证号'
  if (!pictures.every((name) => isUpload(papers[name]))) return '请上传身份证照片'
  if (papers.type === '1' && !papers.company_name) return '请输入公司全名'
  if (papers.type === '1' && !isUpload(papers.license_img)) return '请上传营业执照'
}

function papersIn(fields: Record<string, string>): Papers {
  const text = (name: keyof Papers) => (fields[name] ?? '').trim().slice(0, 200)
  const isCompany = fields.type === '1'
  return {
    ...{
      type: isCompany ? '1' : '0',
      name: text('name'),
      mobile: text('mobile'),
      cardid: text('cardid').toUpperCase(),
    },
    ...{ positive_card_img: text('positive_card_img'), back_card_img: text('back_card_img') },
    ...{ hoid_card_img: text('hoid_card_img'), license_img: isCompany ? text('license_img') : '' },
    company_name: isCompany ? text('company_name') : '',
  }
}

/** Merchants of the first day never applied: what is known of them is in their account. */
const firstPapers = ({ uid, realName: name, mobile, idCard: cardid }: User): Partial<Application> => ({
  ...{ uid, type: '0', name, mobile, cardid },
})

export const merchantApplications = endpoints({
  /** How an application stands. Who has made none gets the contract to read. */
  'mall_tenants/merchants': ({ office, user }) => {
    const one = user && applicationOf(office, user)
    if (!one && !user?.merchant) return refuse('您还没有申请入驻', 0, { contract })
    const { uid: id, due: _, reason = '', ...papers } = one ?? firstPapers(user)
    const status = user.merchant?.status ?? papers.status
    return ok({ ...papers, id, status, return_reason: escaped(reason), note: notes, auditpolicy: rules, contract })
  },

  mall_tenants: confidential(
    forUser(({ office, user, fields }) => {
      const former = applicationOf(office, user)
      if (user.merchant) return refuse('您已经是商家')
      const papers = papersIn(fields)
      if (former?.status === 0) {
        // Who got no answer the first time sends the same again.
        const isSame = Object.entries(papers).every(([name, value]) => former[name as keyof Papers] === value)
        return isSame ? ok('', '提交成功') : refuse('您的资料正在审核中，请耐心等待')
      }
      const problem = mistake(papers)
      if (problem) return refuse(problem)
      const { all } = applications(office)
      if (former) all.splice(all.indexOf(former), 1)
      all.push({ uid: user.uid, ...papers, status: 0, reason: '', due: office.seconds() + patience })
      return ok('', former ? '修改成功' : '提交成功')
    }),
  ),
})
