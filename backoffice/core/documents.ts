import { endpoints, ok, refuse } from '../endpoints.ts'
import { unsavedSlice } from '../office.ts'
import { appSettings, base } from './settings.ts'

const agreements = appSettings({ privacy: '隐私政策', service: '服务协议' }, 'protocol')

/** A text from the operator for the users. The content is HTML. */
export interface Document {
  id: number
  /** The kind: 2 news, 3 questions, 5 the service agreement, 200 the privacy policy. */
  cid: number
  title: string
  content: string
}

const paragraphs = (...lines: string[]) => lines.map((line) => `<p>${line}</p>`).join('')

export const documents = unsavedSlice('documents', (): Document[] => [
  {
    id: 1,
    cid: 2,
    title: '新人必看：完成首单，再得100积分',
    content: paragraphs(
      '第一单付款后，在“任务中心”的新手任务里领取100积分。',
      '返利在确认收货后的次月结算，存入余额后可随时提现。',
    ),
  },
  {
    id: 2,
    cid: 2,
    title: '复制商品标题，打开小鹿自动查券',
    content: paragraphs('在任意购物平台复制商品标题或链接，再打开小鹿，就能看到优惠券和返利。'),
  },
  {
    id: 3,
    cid: 2,
    title: '关于提现到账时间的说明',
    content: paragraphs('提现在申请后24小时到账，周末和节假日也一样。'),
  },
  {
    id: 11,
    cid: 3,
    title: '返利什么时候到账？',
    content: paragraphs('确认收货后平台会在次月25日结算，结算后返利自动存入余额。', '退货的订单没有返利。'),
  },
  {
    id: 12,
    cid: 3,
    title: '为什么我的订单没有返利？',
    content: paragraphs(
      '请从小鹿打开商品再下单，期间不要切换到其他返利渠道。',
      '订单通常在付款后10分钟内显示，如未显示，可在“我的订单”中找回。',
    ),
  },
  {
    id: 13,
    cid: 3,
    title: '如何提现？',
    content: paragraphs('绑定支付宝并设置支付密码后，在“我的钱包”中申请提现。'),
  },
  {
    id: 14,
    cid: 3,
    title: '如何邀请好友？',
    content: paragraphs('把邀请码或邀请海报发给好友，好友注册时填写邀请码，就会成为您的粉丝。'),
  },
  {
    id: 50,
    cid: 5,
    title: '服务协议',
    content: paragraphs(
      '一、小鹿返利为您提供优惠券查询、返利和商品推广服务。商品由各购物平台的商家销售，售后由商家负责。',
      '二、您应使用本人的手机号注册，并妥善保管登录密码、支付密码和短信验证码。',
      '三、返利以购物平台结算的金额为准。退货、退款和违规订单不产生返利。',
      '四、禁止以刷单、虚假交易等方式获取返利。查实后返利将被取消，账号可能被停用。',
      '五、您可以随时注销账号。注销后余额、积分和团队关系将被清空，无法恢复。',
    ),
  },
  {
    id: 60,
    cid: 200,
    title: '隐私政策',
    content: paragraphs(
      '一、我们收集您的手机号、昵称和头像，用于登录和展示。绑定支付宝时收集姓名和账号，仅用于提现。',
      '二、剪贴板内容仅用于识别商品，识别后不保存。',
      '三、位置信息仅在您查看附近商家时使用，您可以随时关闭授权。',
      '四、除完成订单结算外，我们不会向他人提供您的个人信息。',
      '五、您可以在设置中修改或删除个人信息，也可以注销账号。',
    ),
  },
])

/** The kinds with several documents. Each of the others has only one. */
const listed = [2, 3]

export const documentsOfApp = endpoints({
  'help/index': ({ office, fields: { id, cid } }) => {
    const all = documents(office)
    if (!id && listed.includes(Number(cid)))
      return ok(all.filter((one) => one.cid === Number(cid)).map(({ id, title }) => ({ id, title })))
    const found = all.find((one) => (id ? one.id === Number(id) : one.cid === Number(cid)))
    return found ? ok(found) : refuse('内容不存在')
  },

  /** The text that a new user agrees to. */
  'help/content': ({ office }) => {
    const content = `感谢您使用${base(office).name}。请仔细阅读{SERVICE}和{PRIVACY}，了解我们如何提供服务、如何保护您的个人信息。点击“同意”即表示您已阅读并接受全部内容。`
    return ok({ protocol: { content, ...agreements(office) } })
  },
})
