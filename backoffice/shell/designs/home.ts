/*
 * Registers the design of the home page: an ordered list of modules from the header down to the
 * foot bar, with an advert layer between the goods list and the bar. Helpers from parts.ts build
 * the recurring pieces, while one-off modules are written out with their public and private
 * settings. Routes come from routes.ts, apart from the snacks tab and the foot bar, which spell
 * theirs out. Modules that show goods mostly carry no goods themselves; they spread in the result
 * of `special`, which names a platform and a list such as 'hot' or 'video'.
 */
import { bannerAddress, iconAddress, letteringAddress } from '../../core/addresses.ts'
import { design, entriesOf } from '../../core/designs.ts'
import {
  banner,
  card,
  categoryTab,
  firstCard,
  goodsList,
  header,
  headerIcon,
  heading,
  liveRooms,
  special,
  tab,
  tile,
} from './parts.ts'
import { category, custom, page, routes } from './routes.ts'

/**
 * The accent for prices, coupons, clocks and the header's gradient. The category design has its
 * own constant with the same value, so a new accent has to be set in both.
 */
const red = '#ff454d'

// The list is built inside a function, so `entriesOf('home')` is read when `design` has it called,
// not while this module loads. The sale appears twice, in the first banner and in the `AdLayer`,
// with the same wording and route, so both change together. The tile sizes in `CustomTwo` are made
// to add up: in the right column, two rows of 192 and a gap of 16 give the 400 of the left tile,
// and the lower tiles of 293 and 301 with two margins of 8 between them give the 610 of the upper
// one. Resizing one tile means adjusting its neighbours.
design('home', () => [
  header([red, '#ff7a3d'], '搜商品标题，领券赚返利', {
    left: [headerIcon('qr-scan-2', routes.scan)],
    right: [headerIcon('message-3', routes.messages)],
    categories: [
      categoryTab('女装', 'dress', 1),
      categoryTab('食品', 'red-apple', 9),
      categoryTab('数码', 'headphone', 11),
      {
        text: '零食铺',
        imgurl: iconAddress('popcorn'),
        route: { url: 'special/custom-frame', name: 'snacks', openType: 'frame', pageParam: { id: 'snacks' } },
      },
      categoryTab('美妆', 'lipstick', 7),
      categoryTab('居家', 'couch-and-lamp', 10),
      categoryTab('母婴', 'teddy-bear', 8),
      categoryTab('鞋靴', 'running-shoe', 4),
      categoryTab('运动', 'basketball', 13),
      categoryTab('宠物', 'cat-face', 15),
    ],
  }),

  banner(
    [
      {
        title: '囤货节',
        subtitle: '提前囤好货 先领券再买',
        button: '马上去看',
        emoji: 'wrapped-gift',
        hue: 18,
        header: [red, '#ff7a3d'],
        route: custom('sale', '囤货节'),
      },
      {
        title: '先领券再下单',
        subtitle: '复制标题就能查到隐藏优惠',
        button: '去查券',
        emoji: 'ticket',
        hue: 38,
        header: ['#ff8a2b', '#ffb03a'],
        route: page('search', 'search', { type: '' }),
      },
      {
        title: '链接变返利',
        subtitle: '粘贴商品链接，转成自己的',
        button: '去转换',
        emoji: 'magic-wand',
        hue: 340,
        header: ['#f5476a', '#ff7a6b'],
        route: routes.conversion,
      },
    ],
    card({ margin_top: 10 }),
    { headnav: 2, lunboType: 1 },
  ),

  {
    moduleName: 'LunboCate',
    public: firstCard({ padding_top: 10 }),
    private: { colnum: 5, rownum: 2, ispage: 1, pagetype: 0 },
    dataset: entriesOf('home'),
  },

  { moduleName: 'Notice', public: card(), private: { iconurl: iconAddress('megaphone') } },

  {
    moduleName: 'TimedRobbery',
    public: card(),
    private: {
      timeimg: letteringAddress({ content: '限时抢购', color: '333333' }),
      clockcolor: '#ffffff',
      clockbgcolor: red,
      timebgcolor: red,
      pricecolor: red,
      couponcolor: red,
      ...special('tb', 'fastBuy'),
    },
  },

  {
    moduleName: 'CustomTwo',
    public: card({ in_background: '#f7f7f7' }),
    private: { liststyle: 'three', width: [40, 60] },
    dataset: [
      [
        tile({ title: '数码馆', subtitle: '官方正品', emoji: 'laptop', hue: 250 }, [404, 400], category('数码', 11), {
          right: 8,
        }),
      ],
      [
        tile(
          { title: '9块9包邮', subtitle: '每天上新，好货不贵', emoji: 'strawberry', hue: 350 },
          [610, 192],
          custom('cheap', '9块9包邮'),
          { left: 8 },
        ),
        tile({ title: '美妆节', emoji: 'lipstick', hue: 38 }, [293, 192], category('美妆', 7), {
          left: 8,
          right: 8,
          top: 16,
        }),
        tile({ title: '宝宝用', emoji: 'baby-bottle', hue: 8 }, [301, 192], category('母婴', 8), { left: 8, top: 16 }),
      ],
    ],
  },

  {
    moduleName: 'GoodsgroomTwo',
    public: card(),
    private: {
      style: 'one',
      iconurl: bannerAddress({
        title: '热销榜',
        subtitle: '大家都在买',
        button: '看完整榜单',
        emoji: 'trophy',
        hue: 38,
        width: 1030,
        height: 230,
      }),
      topclick: page('special/hotsale2', 'hotsale2'),
      titlecolor: '#333333',
      pricecolor: red,
      ...special('tb', 'hotGoods', { material_id: '1' }),
    },
  },

  liveRooms(),

  {
    moduleName: 'Goodsgroom',
    public: card(),
    private: {
      style: 'one',
      topshow: 1,
      toptitle: '边看边买',
      toptitlecolor: '#333333',
      topremark: '更多',
      topcolor: '#999999',
      topclick: routes.videos,
      lookbgcolor: red,
      titlecolor: '#333333',
      pricecolor: red,
      couponcolor: red,
      ...special('tb', 'video'),
    },
  },

  heading('猜你喜欢', 'sparkling-heart', { text: '更懂你', route: custom('for-you', '猜你喜欢') }),
  goodsList(special('tb', 'hot')),

  {
    moduleName: 'AdLayer',
    private: {
      image: bannerAddress({
        title: '囤货节',
        subtitle: '提前囤好货 先领券再买',
        button: '马上去看',
        emoji: 'wrapped-gift',
        hue: 18,
        width: 800,
        height: 1000,
      }),
      topclick: custom('sale', '囤货节'),
    },
  },

  {
    moduleName: 'FootBar',
    dataset: [
      tab('首页', 'home-5', { url: 'index/index', name: 'home', openType: 'frame', headType: 'tbhome' }),
      tab('分类', 'apps-2', { url: 'goods/goods-cate', name: 'goods-cate', openType: 'frame', headType: 0 }),
      tab('发圈', 'camera-lens', {
        url: 'activity/circle-new-frame',
        name: 'circleNewGroup',
        openType: 'frame',
        headType: 'circlenew',
      }),
      tab('视频', 'movie-2', { url: 'goods/douhuo-win', name: 'douhuo', openType: 'frame', headType: 0 }),
      tab('我的', 'user-3', { url: 'index/user', name: 'user', openType: 'frame', headType: 0 }),
    ],
  },
])
