import { openPage } from '@/core'
import { openSharePanel } from '@/sharing'

/** The texts and settings of the page for a service that belongs to Taobao. Orders there earn a commission, too. */
export interface Promotion {
  title: string
  /** The name of the illustration on the banner. */
  picture: string
  /** The colours of the banner. */
  colors: string
  slogan: string
  /** The fields of the call that loads the offer. */
  fields: { type?: string; isios?: boolean }
  /** The text of the button that opens the service. */
  coupon: string
  /** The button stands below the steps, not on the banner. */
  isBelowSteps?: boolean
  stepsTitle: string
  steps: string[]
  /** The parts of the heading. Arrows are shown between them. */
  shareTitle: string[]
  shareText: (code: string) => string[]
  copy: string
  /** What the toast calls the copied text. */
  copied: string
  /** The code is copied without the texts of `CodeFrame`. */
  isBare?: boolean
  poster: string
  sharePoster: (img: string) => void
  notesTitle: string
  notes: (appName: string) => string[]
}

const showPoster = (img: string) => openPage('layer/special-share', { img }, { name: 'layer-share' })

export const food: Promotion = {
  title: '饿了么',
  picture: 'takeout-box',
  colors: '#2aa7f5, #1c7ff0',
  slogan: '外卖红包天天领',
  fields: { isios: true },
  coupon: '立即领券',
  stepsTitle: '领饿了下单红包更省钱',
  steps: ['打开APP', '领取优惠券', '下单立减'],
  shareTitle: ['分享内部福利'],
  shareText: (code) => ['每天领大额红包,吃喝省一半', `【${code}】`],
  copy: '复制饿了么口令',
  copied: '饿了么口令',
  poster: '保存饿了么海报',
  sharePoster: showPoster,
  notesTitle: '注意事项：',
  notes: (appName) => [
    '1.必须跳转到最新版本手机淘宝领券且绑定授权饿了么账号,领券后7天内用券下单均有收益;使用其余版本的手机淘宝须确认与饿了么账号绑定,否则无收益；',
    `2.${appName}所有用户通过该跳转页面下单均有收益,收益计算以实际支付金额为准；`,
    '3.仅限饿了么品质联盟商户订单有收益；',
  ],
}

export const travel: Promotion = {
  title: '飞猪旅行',
  picture: 'airplane',
  colors: '#ffb12b, #ff8a1f',
  slogan: '机票、门票、度假都返利',
  fields: {},
  coupon: '前往飞猪开启旅游',
  isBelowSteps: true,
  stepsTitle: '订飞猪旅行门票拿返利',
  steps: ['前往飞猪', '下订单', '拿返利'],
  shareTitle: ['飞猪旅行优惠多 ，比梦想走更远'],
  shareText: (code) => [`【${code}】`],
  copy: '复制飞猪口令',
  copied: '飞猪口令',
  isBare: true,
  poster: '分享推广海报',
  sharePoster: (img) => openSharePanel({ imgAll: [img], images: [img], isshowimg: true }),
  notesTitle: '飞猪无返佣说明：',
  notes: () => [
    '1.未换取登机牌登机，机票订单将无返佣；',
    '2.根据淘宝网的规定，订单在成交后产生退款，则退款部分无返佣；',
    '3.汽车票、火车票、酒店（信用住）无跟单，无返佣；',
    '4.电脑端下单的飞猪机票订单，整单无返佣；',
    '5.若未收到订单返佣，请在下单后7天内到[我的订单]-[订单找回]找回订单',
  ],
}

export const localLife: Promotion = {
  title: '口碑',
  picture: 'red-envelope',
  colors: '#ff7a3d, #ff454d',
  slogan: '吃喝玩乐5折起',
  fields: { type: 'mouth', isios: true },
  coupon: '口碑红包免费领',
  stepsTitle: '领口碑红包',
  steps: ['领红包', '再下单', '享收益'],
  shareTitle: ['分享好友淘口令', '好友下单', '你拿佣金'],
  shareText: (code) => [
    `口碑城市生活季，吃喝玩乐5折起，最高7元全场通用！先领了再说！错过等半年！复制这条信息(${code})`,
  ],
  copy: '复制淘口令',
  copied: '口令',
  poster: '分享好友',
  sharePoster: showPoster,
  notesTitle: '注意事项：',
  notes: () => [
    '1.口碑新客最高5元通用红包，满10元可用（红包有效期5天）',
    '2.非口碑新客限量抢5元红包，红包使用门槛根据用户口碑账户的历史行为变动（红包有效期5天）',
    '3.日常红包每日可领一次',
  ],
}
