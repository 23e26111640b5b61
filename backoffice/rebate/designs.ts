/*
 * Registers four page designs about the privilege card and its goods, each as a function that
 * returns a list of modules. For the first two, the sections and goods of offers.ts are turned
 * into items: categories become lists, and each item carries the route to its list or details
 * page. The last two advertise the card itself with fixed texts and share the colours in `offer`.
 * Prices under goods are worked out from offers.ts, but discounts in titles and remarks are
 * literals and have to be changed by hand.
 */
import { design, type ModuleItem } from '../core/designs.ts'
import { bannerAddress, iconAddress } from '../core/addresses.ts'
import { price } from '../money.ts'
import { banner } from '../shell/designs/parts.ts'
import { page } from '../shell/designs/routes.ts'
import { cheapest, goodsRecord, privilegeGoods, sections, type PrivilegeGoods, type Section } from './offers.ts'

/**
 * The section's id is in the second argument as well as in the parameters, so the lists of two
 * sections stay distinct. `type` is 1 for recharges and 2 for coupons.
 */
const listOf = ({ id, name, isRecharge }: Section) =>
  page('vipcard/vipcard-list-win', `vipcard-list-${id}`, { id, title: name, type: isRecharge ? 1 : 2, cate: 'cate' })

const orders = page('vipcard/vipcard-myorder', 'vipcard-myorder')

const secondHome = page('vipcard/vipcard-index-two', 'vipcard-index-two')

/**
 * Taken by position: offers.ts has to keep recharges first and coupons second, or the banners and
 * services below lead to the wrong lists.
 */
const [recharges, coupons] = sections

/**
 * Both details pages get the same record; only the page differs, by whether the goods are a
 * recharge or a coupon.
 */
const goodsPage = (goods: PrivilegeGoods) =>
  goods.isRecharge
    ? page('vipcard/vipcard-direct-details', 'vipcard-direct-details', goodsRecord(goods))
    : page('vipcard/vipcard-coupon-details', 'vipcard-coupon-details', goodsRecord(goods))

/** An icon that leads to goods, with their lowest price. */
const goodsItem = (goods: PrivilegeGoods, index: number): ModuleItem => ({
  imgurl: goods.logo,
  text: goods.name,
  remark: `${Number(price(cheapest(goods).price))}元起`,
  ishint: index === 0 ? 1 : 0,
  toptext: '热门',
  route: goodsPage(goods),
})

const service = (text: string, remark: string, icon: string, route: ModuleItem['route']): ModuleItem => ({
  text,
  remark,
  imgurl: iconAddress(icon),
  route,
})

/** The goods of a category, one for each brand. The full list has all of them. */
const itemsOf = (category: string) =>
  privilegeGoods
    .filter((goods) => goods.category === category)
    .filter(({ name }, index, all) => all.findIndex((other) => other.name === name) === index)
    .map(goodsItem)

/**
 * Categories of all sections in one row, in the order of the sections. `itemsOf` makes the list
 * for each, and `goodsItem` gets the index after its filters, so the first brand left in every
 * category has `ishint` 1.
 */
const categories = sections.flatMap((section) => section.categories)

design('privilege', () => [
  { moduleName: 'PrivilegeHead', private: { title: '特权中心', titlecolor: '#333333', righttitle: '我的特权卡' } },
  banner(
    [
      {
        title: '视频音乐会员7折起',
        subtitle: '直接充到您的账号',
        button: '去充值',
        emoji: 'clapper-board',
        hue: 262,
        route: listOf(recharges),
      },
      {
        title: '吃喝出行都有特权价',
        subtitle: '咖啡、快餐、打车卡券',
        button: '去看看',
        emoji: 'bubble-tea',
        hue: 24,
        route: listOf(coupons),
      },
    ],
    { cardType: 1, radius: ['topl', 'topr', 'bottomr', 'bottoml'] },
    { imgh: 2.6 },
  ),
  {
    moduleName: 'PrivilegeCate',
    private: { name: '特权服务' },
    dataset: [
      service('会员直充', '全部会员', 'television', listOf(recharges)),
      service('优惠卡券', '全部卡券', 'admission-tickets', listOf(coupons)),
      service('特权专场', '本周精选', 'wrapped-gift', secondHome),
      service('特权订单', '查看兑换码', 'receipt', orders),
    ],
  },
  {
    moduleName: 'AdtoolCate',
    dataset: categories.map(({ id, name }) => ({ name, list: itemsOf(id) })),
  },
])

/** The backgrounds of the coloured cards. */
const colours = ['#f0674a', '#8a63e8', '#2f9e77', '#c9793a', '#e4566e', '#3d7edb']

// Categories are matched with `colours` by position. There are six colours, so a seventh category
// would get `undefined` as its background until one is added.
design('privilegeTwo', () => [
  {
    moduleName: 'PrivilegeCustom',
    public: { in_background: '#fdf3e4' },
    private: {
      img: bannerAddress({
        title: '特权专场',
        subtitle: '会员和卡券，一张卡都便宜',
        emoji: 'wrapped-gift',
        hue: 12,
        width: 1080,
        height: 605,
      }),
      imgurl: bannerAddress({
        title: '会员充值7折起',
        subtitle: '咖啡、快餐、打车85折',
        emoji: 'wrapped-gift',
        hue: 12,
        width: 1080,
        height: 1440,
      }),
      gifTime: 3,
    },
    dataset: categories.map(({ id, name }, index) => ({ name, backgroundColor: colours[index], list: itemsOf(id) })),
  },
])

const gold = { bg_color: '#fff8ee', titlecolor: '#5a3a1a', pricecolor: '#ff454d', activicolor: '#8a5a2b' }

/**
 * Shared by the two card designs below, which spread it first, so that a key of their own would
 * win. The 100 yuan in `activitext` matches `cardOffer` in cards.ts: 19,900 - 9,900 = 10,000
 * cents. It isn't computed, so a new price there needs a new text here.
 */
const offer = {
  ...gold,
  activibg_color: '#ffefd9',
  timebg_colorl: '#ff7a3d',
  timebg_colorr: '#ff454d',
  btncolor: '#ffffff',
  btnbg_colorl: '#ff7a3d',
  btnbg_colorr: '#ff454d',
  activitext: '现在办卡立减100元',
}

/**
 * Like `service`, but without a route: these items only tell what the card is good for.
 */
const right = (text: string, remark: string, icon: string): ModuleItem => ({ text, remark, imgurl: iconAddress(icon) })

design('virtual', () => [
  {
    moduleName: 'VirtualCard',
    private: { ...offer, title: '办理特权卡', tequancolor: '#5a3a1a' },
    dataset: [
      right('视频会员', '7折起', 'clapper-board'),
      right('音乐听书', '7折起', 'headphone'),
      right('阅读学习', '7折起', 'open-book'),
      right('咖啡茶饮', '85折', 'hot-beverage'),
      right('美食快餐', '85折', 'hamburger'),
      right('出行购物', '85折', 'taxi'),
    ],
  },
])

// `activinum` repeats the 100 yuan of `activitext`, and `actividetails` the discounts listed in
// the design above, so these texts have to change together.
design('application', () => [
  {
    moduleName: 'ApplicationCard',
    private: {
      ...offer,
      title: '申请特权卡',
      detailsbg_colorl: '#fff3df',
      detailsbg_colorr: '#ffe2c2',
      detailscolor: '#5a3a1a',
      activinumcolor: '#ff454d',
      activinum: '现在申请立减100元',
      actividetails: '会员充值7折起，卡券85折',
    },
  },
])
