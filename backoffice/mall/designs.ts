/*
 * Builds the home pages of the mall and of local shops by handing `design` a name and a function
 * that returns the page's modules from top to bottom. Common modules come from helpers such as
 * `banner` and `goodsList`; the rest are literals with a `moduleName`, `public` and `private`
 * settings and often a `dataset`. Nothing is exported: importing the module makes both `design`
 * calls, so dropping the bare import in index.ts would drop the pages. The two goods lists differ
 * in `attr`: in lists.ts 'G' stands for goods, while another value such as 'S' gives shops.
 */
import { iconAddress, letteringAddress } from '../core/addresses.ts'
import { design } from '../core/designs.ts'
import {
  banner,
  card,
  firstCard,
  footBar,
  goodsFrom,
  goodsList,
  header,
  heading,
  icon,
  tab,
  tile,
} from '../shell/designs/parts.ts'
import { category, ownPage, page, routes } from '../shell/designs/routes.ts'
import { localShops, type LocalShop } from '../wares/stores.ts'

/**
 * The first of the two colours in the header of the mall page, and used nowhere else here. The
 * page of local shops writes its own pair of colours in its `header` call, so a change to this
 * value leaves that page as it is.
 */
const red = '#ff454d'

/** The home page of the mall. */
design('mall', () => [
  header([red, '#ff7a3d'], '搜自营好物'),
  banner(
    [
      {
        title: '小鹿自营',
        subtitle: '工厂直供，24小时发货',
        button: '逛一逛',
        emoji: 'department-store',
        hue: 18,
        route: page('mall/mall-special-win', 'mall-special', { title: '自营精选' }),
      },
    ],
    card({ margin_top: 10 }),
  ),
  {
    moduleName: 'Adtool',
    public: firstCard({ padding_bottom: 10 }),
    private: { topshow: 1, toptitle: '逛分类', toptitlecolor: '#333333', rownum: 5 },
    dataset: [
      icon('食品', 'red-apple', category('食品', 9, 'mall')),
      icon('居家', 'couch-and-lamp', category('居家', 10, 'mall')),
      icon('美妆', 'lotion-bottle', category('美妆个护', 7, 'mall')),
      icon('母婴', 'teddy-bear', category('母婴', 8, 'mall')),
      icon('数码', 'headphone', category('数码', 11, 'mall')),
    ],
  },
  {
    moduleName: 'Listtool',
    public: card(),
    private: { textcolor: '#333333', remarkcolor: '#999999' },
    dataset: [
      icon('商城订单', 'receipt', ownPage('o2o-mall/order-win', 'mall-order', { type: 'mall' }), { color: '查看' }),
      icon('我的优惠券', 'ticket', ownPage('o2o-mall/cash-coupon-win', 'mall-cash-coupon', { type: '1' }), {
        color: '下单立减',
      }),
    ],
  },
  heading('自营精选', 'glowing-star'),
  goodsList(goodsFrom({ apitype: 'mall', attr: 'G', pageSize: '20' }), { liststyle: 'mallFour' }),
  {
    moduleName: 'Prompt',
    public: {},
    private: {
      iconurl: iconAddress('ticket'),
      content: '自营商品满199元减15元，在商品页领券后再下单',
      textcolor: '#ffffff',
      rollingapp: 9000,
      topclick: page('mall/mall-special-win', 'mall-special', { title: '自营精选' }),
    },
  },
  footBar(
    'mall',
    tab('购物车', 'shopping-cart-2', routes.cart),
    tab('我的', 'user-3', page('mall/mall-mine', 'mall-mine')),
  ),
])

/** The shop that the operator recommends on the page of local shops. */
const [shopOfWeek] = localShops

/**
 * Only the coordinates of the shop go into the route, so a shop at lng 120.2155 and lat 30.2532
 * gives just these two parameters. The link serves the entry for `shopOfWeek`, which is the first
 * of `localShops`, chosen once when the module loads. That list must not be empty: `shopOfWeek`
 * would then be undefined, and reading its `chain` would throw when the page function runs.
 */
const wayTo = ({ lng, lat }: LocalShop) => page('o2o/navigation-GoShop', 'navigation-GoShop', { lng, lat })

/** The home page of local shops. */
design('o2o', () => [
  header(['#ff7a3d', '#ffa24d'], '搜附近的好店'),
  banner(
    [
      {
        title: '附近好店',
        subtitle: '到店吃喝玩乐，也有返利',
        button: '看看附近',
        emoji: 'convenience-store',
        hue: 30,
        route: category('美食', 21, 'o2o'),
      },
    ],
    card({ margin_top: 10 }),
  ),
  {
    moduleName: 'LunboCateTwo',
    public: firstCard({ padding_top: 10 }),
    private: { colnum: 5, rownum: 1, ispage: 0, pagetype: 0 },
    dataset: [
      icon('美食', 'steaming-bowl', category('美食', 21, 'o2o'), { remark: '满减不停' }),
      icon('咖啡甜品', 'birthday-cake', category('咖啡甜品', 22, 'o2o'), { remark: '下午茶' }),
      icon('休闲娱乐', 'ticket', category('休闲娱乐', 23, 'o2o'), { remark: '周末去哪' }),
      icon('丽人', 'nail-polish', category('丽人', 24, 'o2o'), { remark: '变美时刻' }),
      icon('生活服务', 'automobile', category('生活服务', 25, 'o2o'), { remark: '省心到家' }),
    ],
  },
  {
    moduleName: 'Custom',
    public: card({ in_background: '#f7f7f7' }),
    private: {},
    dataset: [
      tile({ title: '奶茶果饮', emoji: 'bubble-tea', hue: 30 }, [507, 230], category('茶饮', 2101, 'o2o'), {
        right: 8,
      }),
      tile({ title: '鲜花速达', emoji: 'bouquet', hue: 340 }, [507, 230], category('鲜花', 2502, 'o2o'), {
        left: 8,
      }),
    ],
  },
  {
    moduleName: 'Listtool',
    public: card(),
    private: { textcolor: '#333333', remarkcolor: '#999999' },
    dataset: [
      icon('本地订单', 'receipt', ownPage('o2o-mall/order-win', 'mall-order', { type: 'o2o' }), {
        color: '到店出示核销码',
      }),
      icon('我的优惠券', 'ticket', ownPage('o2o-mall/cash-coupon-win', 'mall-cash-coupon', { type: '0' }), {
        color: '到店立减',
      }),
      icon(`本周好店 ${shopOfWeek.chain}`, 'compass', wayTo(shopOfWeek), { color: '带我去' }),
    ],
  },
  {
    moduleName: 'Btndan',
    public: { margin_top: 24, margin_bottom: 4, in_background: 'transparent' },
    private: {
      iconurl: letteringAddress({
        content: '我是店主，申请入驻',
        color: 'ffffff',
        ground: 'ff7a3d',
        groundEnd: 'ffa24d',
      }),
      topclick: ownPage('mall-user/merchants-enter', 'merchants-enter'),
    },
  },
  heading('离你最近', 'round-pushpin'),
  goodsList(goodsFrom({ apitype: 'o2o', attr: 'S', pageSize: '20' }), { liststyle: 'o2oStore' }),
  footBar('o2o'),
])
