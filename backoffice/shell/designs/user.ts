import type { PageModule } from '../../core/designs.ts'
import { banner, card, icon, tile } from './parts.ts'
import { custom, home, ownPage, page, routes } from './routes.ts'

const dark = '#333333'
const shop = ownPage('my-store/mystore-index', 'mystore-index')

const orders = (text: string, picture: string, pageParam: Record<string, string>) =>
  icon(text, picture, ownPage('user/order-win', 'order', { status: '0', ...pageParam }))

/** The personal centre. Its first module sets the looks of the page's own header. */
export const user: PageModule[] = [
  {
    moduleName: 'UserHeader',
    private: {
      ...{ bgcolor: '#ff454d', saoma: 1, tongzhi: 1, shezhi: 1, titlecolor: '#ffffff' },
      ...{ invitcolor: '#ffffff', invitbgcolor: 'rgba(255,255,255,.22)', namecolor: '#ffffff' },
      ...{ gradecolor: '#7a4a12', gradebg_color: '#ffe3b0' },
      ...{ codecolor: '#ffffff', codebgcolor: 'transparent', showcolor: '#ffffff', showbgcolor: 'transparent' },
      ...{ copycolor: '#ffffff', copybgcolor: 'rgba(255,255,255,.22)' },
      ...{ wxcolor: '#ffffff', wxbgcolor: 'rgba(255,255,255,.22)' },
      ...{ upgradecolor: '#ffe3b0', upgradevipcolor: '#ffe3b0' },
      ...{
        cashtitlecolor: '#999999',
        cashcolor: dark,
        cashhint: '返利到账后可随时提现',
        timecolor: dark,
        timetitlecolor: '#999999',
      },
      ...{ butbg_color: '#ff454d', butcolor: '#ffffff' },
    },
  },
  {
    moduleName: 'Adtool',
    public: card({ padding_bottom: 14 }),
    private: {
      ...{ topshow: 1, toptitle: '我的订单', toptitlecolor: dark, topremark: '全部订单', topcolor: '#999999' },
      ...{ topclick: ownPage('user/order-all', 'order-all'), rownum: 5, spacing: 8 },
    },
    dataset: [
      orders('淘宝', 'shopping-bags', { shopType: 'tao' }),
      orders('京东', 'package', { shopType: 'jd' }),
      orders('拼多多', 'red-envelope', { shopType: 'pdd' }),
      icon('商城', 'shopping-cart', ownPage('o2o-mall/order-win', 'mall-order', { type: 'mall' })),
      icon('本地', 'convenience-store', ownPage('o2o-mall/order-win', 'mall-order', { type: 'o2o' })),
    ],
  },
  {
    moduleName: 'Tongzhi',
    public: card({ in_background: '#fff4ec' }),
    private: {
      content: '返利在确认收货后次月结算，退货的订单没有返利。',
      ...{
        textcolor: '#b5451f',
        rollingapp: 9000,
        topclick: page('user/document', 'help11', { title: '返利说明', id: 11 }),
      },
    },
  },
  banner(
    [
      {
        ...{ title: '邀好友 赚返利', subtitle: '好友每下一单，你都有奖励', emoji: 'party-popper', hue: 340 },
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
      ...{ topshow: 1, toptitle: '赚钱', toptitlecolor: dark, topremark: '任务中心', topcolor: '#999999' },
      ...{ topclick: routes.tasks, colnum: 4, ispage: 0, pagetype: 0, spacing: 8 },
    },
    dataset: [
      icon('每日签到', 'spiral-calendar', routes.signIn, { remark: '领积分' }),
      icon('我的团队', 'people-hugging', ownPage('user/my-team', 'my-team'), { remark: '粉丝收益' }),
      icon('会员中心', 'crown', ownPage('user/member-win', 'member'), { remark: '返利更多' }),
      icon('积分商城', 'wrapped-gift', ownPage('user/score-shop-win', 'score-shop'), { remark: '积分换好礼' }),
    ],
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
    private: { ...{ topshow: 1, toptitle: '常用工具', toptitlecolor: dark }, spacing: 8 },
    dataset: [
      icon('收藏', 'red-heart', ownPage('user/collect-edit-win', 'collect')),
      icon('足迹', 'running-shoe', ownPage('user/foot-print', 'foot-print')),
      icon('优惠券', 'ticket', ownPage('user/coupons-win', 'user-coupons')),
      icon('收货地址', 'round-pushpin', ownPage('user/address', 'ruso-address')),
      icon('账单', 'bar-chart', ownPage('user/user-bill', 'user-bill')),
      icon('特权卡', 'credit-card', routes.privileges),
      icon('自营商城', 'department-store', home('mall')),
      icon('淘宝频道', 'shopping-bags', custom('taobao', '淘宝天猫')),
      icon('帮助中心', 'light-bulb', custom('service', '帮助中心')),
      icon('联系客服', 'headphone', page('meiQia', 'meiQia')),
    ],
  },
]
