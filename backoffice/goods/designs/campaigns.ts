import { bannerAddress, iconAddress } from '../../core/addresses.ts'
import { design, type PageModule } from '../../core/designs.ts'
import { catalogue, isBargain } from '../catalogue.ts'
import {
  banner,
  card,
  goodsList,
  heading,
  icon,
  largeCoupons,
  liveRooms,
  special,
  superChannels,
  tile,
} from '../../shell/designs/parts.ts'
import { category, material, page, routes } from '../../shell/designs/routes.ts'

const red = '#ff454d'

/** A tab over icons, each told by its category, its caption, its illustration and perhaps a badge. */
const tab = (name: string, parts: [number, string, string, string?][]) => ({
  name,
  list: parts.map(([cid, text, picture, mod]) =>
    icon(text, picture, category(text, cid), mod ? { mod, modcolor: '#ffffff', modbgcolor: red } : {}),
  ),
})

/** Everything from Taobao and Tmall. */
design('taobao', () => [
  {
    moduleName: 'LunboCateThree',
    public: card(),
    private: { catebgcolor: red, colnum: 5, ispage: 0, pagetype: 0 },
    dataset: [
      tab('穿搭', [
        [101, '裙装', 'dress', '热卖'],
        [102, '上装', 'womans-clothes'],
        [401, '运动鞋', 'running-shoe'],
        [501, '女包', 'handbag'],
        [601, '首饰', 'ring'],
      ]),
      tab('家里', [
        [1001, '家纺', 'bed'],
        [1002, '厨具', 'cooking'],
        [1201, '厨电', 'cooked-rice', '补贴'],
        [1202, '小家电', 'robot'],
        [1003, '收纳', 'wastebasket'],
      ]),
      tab('尝鲜', [
        [901, '零食', 'peanuts', '9块9'],
        [902, '生鲜', 'red-apple'],
        [903, '粮油', 'cooked-rice'],
        [801, '喂养', 'baby-bottle'],
        [1501, '猫粮', 'cat-face'],
      ]),
    ],
  },
  superChannels([
    icon('限时抢购', 'alarm-clock', routes.sale),
    icon('大牌馆', 'crown', routes.bigBrands),
    icon('品牌店铺', 'shopping-bags', routes.brandShops),
    icon('热销榜', 'trophy', page('special/hotsale2', 'taobao-hotsale')),
    icon('生活券', 'admission-tickets', routes.lifeCoupons),
    icon('大额券', 'ticket', routes.largeCoupons),
    icon('好券直播', 'red-envelope', material('coupon-live', 'couponLive', '好券直播')),
    icon('母婴好券', 'baby-bottle', material('coupon-live', 'maternalChild', '母婴好券')),
    icon('潮流范', 'sunglasses', material('trend', 'trend', '潮流范')),
    icon('聚划算', 'bullseye', material('trend', 'juHuaSuan', '聚划算')),
  ]),
  largeCoupons('tb', red, {
    iconurl: iconAddress('ticket'),
    topremark: '更多好券',
    topcolor: '#999999',
    topclick: routes.largeCoupons,
  }),
  liveRooms(),
  {
    moduleName: 'GoodGoods',
    public: card(),
    private: {
      toptitle: '好物种草',
      toptitlecolor: '#333333',
      insgoodsimg: iconAddress('seedling'),
      topremark: '更多',
      topremarkbgcolor: '#ff8f94',
      grabbgcolor: red,
      lookbgcolor: 'rgba(0,0,0,.3)',
      pricecolor: red,
      couponcolor: red,
      couponbgcolor: '#ffeeee',
      expensecolor: '#ff702a',
      expensebgcolor: '#ffeee6',
      expenseprecolor: '#ff702a',
      ...special('tb', 'liveMaterial'),
    },
  },
  heading('大家都在买', 'fire', { text: '看榜单', route: page('special/hotsale2', 'hotsale2') }),
  goodsList(special('tb', 'hotGoods', { material_id: '1', pageSize: '20' })),
])

/** A page with a goods list only. */
const onlyGoods = (specialtype: string): PageModule[] => [
  { moduleName: 'Space', public: { margin_top: 20 } },
  goodsList(special('tb', specialtype, { pageSize: '20' })),
]

/** Goods that follow from what the user has looked at. */
design('for-you', () => onlyGoods('guesslike'))
design('cheap', () => onlyGoods('cheap'))

/** The goods that the two buttons of the campaign promote. */
const star = catalogue.find((goods) => goods.type === 'tb' && isBargain(goods))!

/** The sale before the New Year. */
design('sale', () => [
  {
    page_info: { title: '囤货节', headbgColor: '#ffffff', headfontColor: '#333333' },
    ...banner(
      [
        {
          title: '囤货节',
          subtitle: '提前囤好货 先领券再买',
          emoji: 'wrapped-gift',
          hue: 18,
          route: category('食品', 9),
        },
        {
          title: '团圆饭',
          subtitle: '生鲜礼盒次日达',
          emoji: 'pot-of-food',
          hue: 8,
          route: category('生鲜', 902),
        },
      ],
      { cardType: 0 },
    ),
  },
  {
    moduleName: 'Tongzhi',
    public: { in_background: '#fff4ec' },
    private: {
      iconurl: iconAddress('loudspeaker'),
      content: '囤货节先领券再下单，返利在确认收货后的次月结算到余额。',
      textcolor: '#b5451f',
      rollingapp: 9000,
      topclick: page('user/document', 'help11', { title: '返利说明', id: 11 }),
    },
  },
  {
    moduleName: 'Custom',
    public: card({ in_background: '#f7f7f7' }),
    private: {},
    dataset: [
      tile({ title: '送长辈', emoji: 'teapot', hue: 20 }, [338, 300], category('粮油冲饮', 903), { right: 8 }),
      tile({ title: '给孩子', emoji: 'teddy-bear', hue: 40 }, [332, 300], category('玩具', 802), { left: 4, right: 4 }),
      tile({ title: '换新衣', emoji: 'scarf', hue: 350 }, [338, 300], category('女装', 1), { left: 8 }),
    ],
  },
  {
    moduleName: 'GoodsgroomTwo',
    public: card(),
    private: {
      style: 'two',
      iconurl: bannerAddress({
        title: '囤货必买',
        subtitle: '三件都在历史低价',
        emoji: 'red-apple',
        hue: 8,
        width: 1030,
        height: 230,
      }),
      topclick: category('食品', 9),
      titlecolor: '#333333',
      pricecolor: red,
      couponcolor: red,
      couponbgcolor: '#ffeeee',
      expensecolor: '#ff702a',
      expensebgcolor: '#ffeee6',
      ...special('tb', 'preferential', { cid: '9' }),
    },
  },
  {
    moduleName: 'AdtoolThree',
    public: card({ padding_top: 4 }),
    private: {
      topshow: 1,
      toptitle: '还能更省',
      toptitlecolor: '#333333',
      topremark: '任务中心',
      topcolor: '#999999',
      topclick: routes.tasks,
      rownum: 4,
      colnum: 4,
      ispage: 1,
      pagetype: 0,
    },
    dataset: [
      icon('每日签到', 'spiral-calendar', routes.signIn, { remark: '领积分' }),
      icon('幸运转盘', 'ferris-wheel', routes.wheel, { remark: '抽红包' }),
      icon('摇钱树', 'money-with-wings', routes.moneyTree, { remark: '天天收' }),
      icon('邀请好友', 'party-popper', routes.invite, { remark: '有奖励' }),
    ],
  },
  heading('全场好物', 'firecracker'),
  goodsList(special('tb', 'hot', { cid: '9', pageSize: '20' })),
  {
    moduleName: 'FloatAd',
    private: { bottom: 22, mb: 4 },
    dataset: [{ imgurl: iconAddress('red-envelope'), route: routes.wheel }],
  },
  {
    moduleName: 'Btnshuang',
    public: {},
    private: {
      textl: '分享海报',
      bgcolorl: '#ff9a3d',
      textr: '复制口令',
      bgcolorr: red,
      id: star.id,
      backgroundImg: '',
      copywriting: star.title,
      backgroundColor: '#ff454d',
    },
  },
])
