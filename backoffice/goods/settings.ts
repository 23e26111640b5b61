import { bannerAddress } from '../core/addresses.ts'
import { appSettings } from '../core/settings.ts'
import { couponMembers } from './guide.ts'

/** 1: agents need a Taobao channel authorisation, and with `agentSpecial` 1 a member id too. */
appSettings({ agentChannel: 1, agentSpecial: 0 })

appSettings(
  {
    goodsRebate: 1,
    estimated_economize: '预估赚',
    upgrade_economize: '升级赚',
    buy_economize: '购买省',
    details_login: 0,
    canshop: 1,
    getcoupon: 'pic/goods/static/guide.webp',
    imgvideo: bannerAddress({ title: '先领券', emoji: 'ticket', hue: 350, width: 960, height: 540 }),
    videoPlayer: 'pic/goods/static/guide.webm',
    coupon_members: couponMembers,
    pid: 'mm_26632258_3504122_32538762',
    /** 1: a copied text that names no goods opens the coupon search. */
    searchLayer: '1',
    searchType2: 'tb',
    searchChoices: { taobao: 'taobao', pdd: 'pdd', jd: 'jd', suning: 'suning', vip: 'vip', mgj: 'mgj' },
    searchCoupon: 0,
    /** The pattern for addresses of goods pages, on the platforms and on this server. */
    regular: '(?:(?:item\\.(?:taobao|jd)|detail\\.tmall|yangkeduo)\\.com/.*?(?:id=|/)|/shop/(?:tb|jd|pdd|mgj)/)(\\d+)',
    suningregular: 'suning\\.com/(?:product/)?(\\d+)/(\\d+)\\.html',
    vipregular: '(?:vip\\.com/(?:detail|product)-\\d+-|/shop/vip/)(\\d+)',
  },
  'base',
)

appSettings({ text: '淘宝官方要求购买或者分享商品才能产生佣金或返利' }, 'taobao')
appSettings({ pid: 'mm_26632258_3504122_32538762' }, 'baichuan')
appSettings({ profit: 1, androidProfit: 1 }, 'share')
