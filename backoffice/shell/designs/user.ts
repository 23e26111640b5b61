/*
 * Registers the design `user` as a function that returns the page's modules from top to bottom,
 * starting with the header. The icons for orders, earning and tools aren't written here:
 * `entriesOf` looks them up by key when the function runs. The banner has a single slide, so
 * autoplay, loop and dots are off, and its `imgh` of 4 makes it flatter than the default 2.4: 1030
 * wide and 258 high. The two tiles at 345 by 150 have the ratio 2.3, and their facing margins of 8
 * leave a gap of 16 between them.
 */
import { design, entriesOf } from '../../core/designs.ts'
import { banner, card, tile } from './parts.ts'
import { ownPage, page, routes } from './routes.ts'

/**
 * Titles, the cash amount and the time share this colour, so one change here keeps them alike.
 */
const dark = '#333333'
/**
 * `ownPage` puts `islogin: 1` into this route, so the tile asks for a login by itself. The tile
 * beside it leads to `routes.privileges`, which has no such flag; there only the `islogin` of the
 * surrounding card applies.
 */
const shop = ownPage('my-store/mystore-index', 'mystore-index')

/** The personal centre. Its first module sets the looks of the page's own header. */
design('user', () => [
  {
    moduleName: 'UserHeader',
    private: {
      bgcolor: '#ff454d',
      saoma: 1,
      tongzhi: 1,
      shezhi: 1,
      titlecolor: '#ffffff',
      invitcolor: '#ffffff',
      invitbgcolor: 'rgba(255,255,255,.22)',
      namecolor: '#ffffff',
      gradecolor: '#7a4a12',
      gradebg_color: '#ffe3b0',
      codecolor: '#ffffff',
      codebgcolor: 'transparent',
      showcolor: '#ffffff',
      showbgcolor: 'transparent',
      copycolor: '#ffffff',
      copybgcolor: 'rgba(255,255,255,.22)',
      wxcolor: '#ffffff',
      wxbgcolor: 'rgba(255,255,255,.22)',
      upgradecolor: '#ffe3b0',
      upgradevipcolor: '#ffe3b0',
      cashtitlecolor: '#999999',
      cashcolor: dark,
      cashhint: '返利到账后可随时提现',
      timecolor: dark,
      timetitlecolor: '#999999',
      butbg_color: '#ff454d',
      butcolor: '#ffffff',
    },
  },
  {
    moduleName: 'Adtool',
    public: card({ padding_bottom: 14 }),
    private: {
      topshow: 1,
      toptitle: '我的订单',
      toptitlecolor: dark,
      topremark: '全部订单',
      topcolor: '#999999',
      topclick: ownPage('user/order-all', 'order-all'),
      rownum: 5,
      spacing: 8,
    },
    dataset: entriesOf('orders'),
  },
  {
    moduleName: 'Tongzhi',
    public: card({ in_background: '#fff4ec' }),
    private: {
      content: '返利在确认收货后次月结算，退货的订单没有返利。',
      textcolor: '#b5451f',
      rollingapp: 9000,
      topclick: page('user/document', 'help11', { title: '返利说明', id: 11 }),
    },
  },
  banner(
    [
      {
        title: '邀好友 领现金',
        subtitle: '好友购物达标，你拿现金奖励',
        emoji: 'party-popper',
        hue: 340,
        route: routes.invite,
      },
    ],
    card(),
    { imgh: 4, showdot: 0, autoplay: 0, loop: 0 },
  ),
  {
    moduleName: 'AdtoolThree',
    public: card({ padding_bottom: 4 }),
    private: {
      topshow: 1,
      toptitle: '赚钱',
      toptitlecolor: dark,
      topremark: '任务中心',
      topcolor: '#999999',
      topclick: routes.tasks,
      colnum: 4,
      ispage: 0,
      pagetype: 0,
      spacing: 8,
    },
    dataset: entriesOf('earning'),
  },
  {
    moduleName: 'Custom',
    public: card({ islogin: 1, in_background: '#f7f7f7' }),
    private: {},
    dataset: [
      tile({ title: '开一家小店', emoji: 'convenience-store', hue: 30 }, [345, 150], shop, { right: 8 }),
      tile({ title: '领特权卡', emoji: 'credit-card', hue: 250 }, [345, 150], routes.privileges, { left: 8 }),
    ],
  },
  {
    moduleName: 'AdtoolTwo',
    public: card({ padding_bottom: 14, margin_bottom: 20 }),
    private: { topshow: 1, toptitle: '常用工具', toptitlecolor: dark, spacing: 8 },
    dataset: entriesOf('tools'),
  },
])
