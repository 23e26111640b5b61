import { endpoints, ok, refuse } from '../endpoints.ts'
import { standing } from '../office.ts'
import { packagesOf } from './app-package.ts'
import { build } from './signature.ts'

/** What the operator sets for the app. Tests change it in place: `settings(office).setting.base.canshop = 0`. */
export const settings = standing('settings', () => ({
  setting: {
    /** 1: a user has one grade; 0: an agent type and a level within it. */
    commission_mode: 1,
    /** 1: agents need a Taobao channel authorisation, and with `agentSpecial` 1 a member id too. */
    agentChannel: 1,
    agentSpecial: 0,
    /** The WeChat mini programs of the app and of its mall. */
    original_id: 'gh_5f2c1d7a90b3',
    mall_original_id: 'gh_8e41b6c2d7f0',
    ismallshare: 1,
    transfer_type: 1,
    /** The payments that are offered. */
    alipay: 1,
    wxpay: 1,
    /** Names of buyers in others' order lists: 1 anonymous, 2 abbreviated, 3 as each buyer wants it. */
    site_privacy: 3,
    shanyanAndroidAppid: 'carrier-android',
    shanyanIosAppid: 'carrier-ios',
    protocol: { privacy: '隐私政策', service: '服务协议' },
    base: {
      name: '小鹿返利',
      copyright_name: '小鹿返利',
      /** The iOS version under review, for which earnings and outside logins are hidden. */
      ios_version: '',
      goodsRebate: 1,
      firewall_value: build.firewallToken,
      /** 1: show a stored reply first and refresh it in the background. */
      appcache: 1,
      details_login: 0,
      searchLayer: '1',
      /** 1: adverts and recommended goods pop up once a day at most. */
      goodsAdlayer: '1',
      goodsRecommend: '1',
      goodsRecommendType: '1',
      recommend_url: 'common/recommend',
      isHomeChannel: 1,
      isHomeLogin: 1,
      estimated_economize: '预估赚',
      upgrade_economize: '升级赚',
      buy_economize: '购买省',
      pid: 'mm_26632258_3504122_32538762',
      canshop: 1,
      searchType2: 'tb',
      searchChoices: { taobao: 'taobao', pdd: 'pdd', jd: 'jd', suning: 'suning', vip: 'vip', mgj: 'mgj' },
      searchCoupon: 0,
      /** 1: users are asked to bind a phone and the outside account of `phone_third` (0 WeChat, 1 QQ, 2 Taobao). */
      phone_wx: 1,
      phone_third: '0',
      hasWechat: 1,
      imgvideo: '',
      videoPlayer: '',
      getcoupon: '',
      /** How goods pages of the platforms are known by their address. */
      regular: '(?:item\\.(?:taobao|jd)|detail\\.tmall|yangkeduo)\\.com/.*?(?:id=|/)(\\d+)',
      suningregular: 'suning\\.com/(?:product/)?(\\d+)/(\\d+)\\.html',
      vipregular: 'vip\\.com/(?:detail|product)-\\d+-(\\d+)\\.html',
    },
    agent: { status_ios: 1 },
    share: { profit: 1, androidProfit: 1, shareApp: 1, score: 20, customurl: '' },
    register: {
      /** 1: an invitation code is required, 2: it may be left out, 0: nobody is asked. */
      inviteCode: '2',
      mobile: 1,
      third_party_wechat: 'wechat',
      third_party_qq: 'qq',
      third_party_taobao: 'taobao',
      ios_third_party_wechat: 'wechat',
      ios_third_party_qq: 'qq',
      ios_third_party_taobao: 'taobao',
    },
    push: { set: 1 },
    cash: { CASH_BALANCE_A: 1 },
    /** The small shop: whether there is one, from which level on, and its highest markup in per cent. */
    xiaodian: { shop_suo: 1, level: 1, dian_bai: 30 },
    /** The goods page of the mini program, and the card by which it is shared without goods. */
    xiao: {
      applet: 1,
      id: 'gh_5f2c1d7a90b3',
      url: 'pages/index/index',
      title: '小鹿返利，领券购物再拿返利',
      img: '/image/icon/app.png',
    },
    /** How often a buyer may call customer service into a refused case. */
    mall: { intervention_num: 3 },
    anchor: { sdkappid: '1400000000' },
    kefu: {
      head: 'pic/static/avatar/deer/20.webp',
      name: '小鹿客服',
      wechat: 'xiaolu_kefu',
      qq: '800012345',
      isjump: 0,
      time: '9:00-21:00',
      serve: '周一至周日',
      referral: '添加客服微信，随时为您解答',
      referralCode: 'XIAOLU',
      landline: '400-000-1234',
    },
    taobao: { text: '淘宝官方要求购买或者分享商品才能产生佣金或返利' },
    baichuan: { pid: 'mm_26632258_3504122_32538762' },
    condition: { one: 1, two: 1 },
    /** Where adverts are shown; an empty id means none. */
    tencentAds: {
      iosRewardVideoThirtySecondsId: 'video-30',
      androidRewardVideoThirtySecondsId: 'video-30',
      iosRewardVideoDoubleId: 'video-double',
      androidRewardVideoDoubleId: 'video-double',
      iosHengNativeId: 'native-wide',
      androidHengNativeId: 'native-wide',
    },
    /** The operator's accounts at partners. */
    KFC: { id: '', signature: '' },
    sanliuwu: { id: '', signature: '' },
    renwuqiang: { name: '', key: '' },
  },
  marketing: {} as Record<string, unknown>,
  /** The versions that the app stores are reviewing. */
  inReview: { android_version: '', ios_version: '' },
  /** A newer version of the app, when there is one. */
  release: undefined as { version: string; url: string; content: string } | undefined,
  /** The privilege card: 1 a virtual one is sold, 2 a real one, 3 everybody has its rights. */
  card: { cardtype: 1, paytype: { wx: 1, zfb: 1 }, price: '99.00', old_price: '199.00', address: '' },
  /** Whether earnings are paid out only to people whose identity is known. */
  idCardForPayout: false,
  /** The robot that posts goods to WeChat groups. */
  robot: {
    appKey: 'xiaolu-robot',
    img: '',
    /** Minutes between two posts. */
    limit_time: 5,
    show_share: 1,
    circle_tips: '选好商品，机器人会按顺序发送到您的微信群。',
    price: '39.00',
    old_price: '69.00',
    content: '机器人使用您的微信账号发送商品，请勿频繁发送。',
    type: { yue: 1, wx: 1, zfb: 1 },
    power_status: 2,
    power_name: '代理商',
    condition: { one: 1, two: 1 },
  },
  /** When and how users get their money paid out. The least amount is in cents, the fee in per cent. */
  withdrawal: { isOpen: true, closedBecause: '', least: 100, fee: 0, notice: '', rule: '' },
  /** The operator's account at the customer-service chat; without one there is no chat. */
  chat: { appkey: 'xiaolu-service', service_id: '1001' } as { appkey: string; service_id: string } | undefined,
}))

/** Whether version `one` came after `other`, both like "1.0.2". */
function isNewer(one: string, other = '') {
  const [ours, theirs] = [one, other].map((version) => version.split('.').map(Number))
  const part = ours.findIndex((number, index) => number !== (theirs[index] ?? 0))
  return part >= 0 && ours[part] > (theirs[part] ?? 0)
}

export const settingsOfApp = endpoints({
  'app_setting/appSetting': ({ office }) => {
    const { setting, marketing } = settings(office)
    return ok({ setting, marketing })
  },

  'upgrade/index': ({ office, siteUrl, fields }) => {
    const { release } = settings(office)
    if (!release || !isNewer(release.version, fields.version)) return refuse('已是最新版本')
    // Type 0: the app loads the package itself.
    return ok({ ...release, type: '0', ...packagesOf(siteUrl, release.version) })
  },

  'privilege_card/index': ({ office }) => ok(settings(office).card),

  'billing_robot/index': ({ office }) => ok(settings(office).robot),

  /** The platforms of an earnings report, in pages of eight. */
  'performance/getType': () =>
    ok([
      ['all', 'tao', 'jd', 'pdd', 'vip', 'mgj', 'sn', 'dm'],
      ['mall', 'o2o', 'down'],
    ]),

  'services/index': ({ office }) => {
    const { chat } = settings(office)
    return chat ? ok(chat) : refuse('客服功能暂未开启')
  },
})
