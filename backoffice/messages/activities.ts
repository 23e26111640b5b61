import { bannerAddress } from '../core/addresses.ts'
import type { Route } from '../core/designs.ts'
import type { Platform } from '../goods/platforms.ts'
import { category, home, ownPage, page, routes } from '../shell/designs/routes.ts'

/** A temporary campaign of the operator. */
export interface Activity {
  title: string
  /** The picture shows the name; a tap leads to `route`. */
  image: string
  route?: Route
  /** The partner's page to which friends can be invited. */
  share?: string
}

interface Tab {
  key: string
  name: string
  activities: Activity[]
}

/** Makes an activity. Its picture has two lines of text, an illustration and a colour. A tap on it leads to `route`. */
const activity = (
  title: string,
  [headline, subtitle]: [string, string],
  [emoji, hue]: [string, number],
  route?: Route,
  share?: string,
): Activity => ({
  title,
  image: bannerAddress({ title: headline, subtitle, ...(route && { button: '立即参加' }), emoji, hue }),
  route,
  share,
})

/** Goods of a category: the way there for the user, and for friends. */
const inCategory = (name: string, id: number, type: Platform = 'tb') =>
  [category(name, id, type), `shop/coupons/${type}/${id}`] as const

/** The tabs of the activities. Each week the next activity of each tab appears. */
export const activityTabs: Tab[] = [
  {
    key: 'tb',
    name: '淘宝',
    activities: [
      activity(
        '天猫超市满减日，囤货就趁这两天',
        ['天猫超市满减日', '领券再返利 日用囤起来'],
        ['shopping-cart', 14],
        page('index/url', 'tmall-market', {
          url: '20150318020002597',
          title: '天猫超市',
          type: 'tb',
          urlType: 'checkcoupon',
        }),
        'shop/activity/20150318020002597',
      ),
      activity(
        '限时抢购场次上新，每天五场',
        ['整点限时抢购', '每天五场 抢到就是省到'],
        ['alarm-clock', 350],
        routes.sale,
        'shop/coupons/tb',
      ),
      activity(
        '大牌闪降周，旗舰店直降再叠券',
        ['大牌闪降周', '旗舰店直降 再叠隐藏券'],
        ['gem-stone', 265],
        routes.bigBrands,
        'shop/activity/20150318020002192',
      ),
      activity('女装换季清仓，最低1折起', ['换季清仓', '女装1折起 断码不补'], ['dress', 330], ...inCategory('女装', 1)),
      activity('零食节开吃啦，吃货请集合', ['吃货零食节', '满3件再打8折'], ['cookie', 32], ...inCategory('食品', 9)),
    ],
  },
  {
    key: 'jd',
    name: '京东',
    activities: [
      activity(
        '京东家电焕新，自营次日达',
        ['家电焕新季', '自营正品 最快次日达'],
        ['television', 356],
        home('jd'),
        'shop/coupons/jd/12',
      ),
      activity(
        '数码好物开学季，学生更省',
        ['开学装备局', '平板耳机 学生价再返利'],
        ['laptop', 212],
        ...inCategory('数码', 11, 'jd'),
      ),
      activity(
        '京东图书每满100减50',
        ['图书每满100减50', '给书架添点新朋友'],
        ['books', 190],
        ...inCategory('图书', 1402, 'jd'),
      ),
      activity(
        '母婴囤货日，奶粉纸尿裤有大券',
        ['母婴囤货日', '大额券 每天10点开抢'],
        ['baby-bottle', 40],
        ...inCategory('母婴', 8, 'jd'),
      ),
    ],
  },
  {
    key: 'pdd',
    name: '拼多多',
    activities: [
      activity(
        '百亿补贴精选，手机家电全网低价',
        ['百亿补贴精选', '官方补贴 假一赔十'],
        ['mobile-phone', 4],
        home('pdd'),
        'shop/coupons/pdd/1101',
      ),
      activity(
        '产地直发水果周，坏果包赔',
        ['产地水果周', '现摘现发 坏果包赔'],
        ['red-apple', 100],
        ...inCategory('生鲜', 902, 'pdd'),
      ),
      activity(
        '9块9包邮专场，小钱办大事',
        ['9块9包邮', '小物件 大用处'],
        ['shopping-bags', 24],
        ...inCategory('居家', 10, 'pdd'),
      ),
    ],
  },
  {
    key: 'life',
    name: '生活',
    activities: [
      activity(
        '外卖红包天天领，最高减20元',
        ['外卖红包天天领', '下单先领 最高减20元'],
        ['hamburger', 28],
        routes.takeaway,
        'services/eleme',
      ),
      activity(
        '特价机票提前看，周末说走就走',
        ['周末说走就走', '特价机票酒店 提前一周更划算'],
        ['airplane', 204],
        routes.flights,
        'services/fliggy',
      ),
      activity(
        '口碑美食5折起，附近好店都在这',
        ['附近好店 5折起', '吃喝玩乐 到店出示即用'],
        ['steaming-bowl', 18],
        routes.localLife,
        'services/koubei',
      ),
    ],
  },
  {
    key: 'own',
    name: '小鹿',
    activities: [
      activity(
        '邀请好友一起省，好友购物达标有现金',
        ['邀请好友一起省', '好友购物达标 你拿现金奖励'],
        ['red-envelope', 358],
        routes.invite,
      ),
      activity('每日签到，看个视频就翻倍', ['签到领积分', '看个视频 积分翻倍'], ['calendar', 38], routes.signIn),
      activity(
        '幸运大转盘，今天手气怎么样',
        ['幸运大转盘', '每天三次 百分百有礼'],
        ['wrapped-gift', 312],
        routes.wheel,
      ),
      activity(
        '积分兑换上新，好礼等你挑',
        ['积分换好礼', '攒了这么久 该花一花了'],
        ['trophy', 46],
        ownPage('user/score-shop-win', 'score-shop'),
      ),
      activity('小鹿五周年：谢谢每一位精打细算的你', ['五周年快乐', '一起省下的每一分都算数'], ['deer', 22]),
    ],
  },
]
