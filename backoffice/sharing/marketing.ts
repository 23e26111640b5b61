/*
 * Holds ready-made posts as static data, grouped in shelves under the tab positions 2 and 4. The
 * literals pass through small helpers while the module loads: `post` cuts a template string into
 * lines and hands each picture tuple to `square`, which turns it into a banner address, and
 * `greeting` adds the feast that a post belongs to. Readers of `marketingShelves` therefore get
 * plain strings and arrays, with nothing left to compute. The feast is only a key here; `isNear`
 * in feasts.ts can tell whether its day is two days off, and a post without a feast is tied to no
 * date.
 */
import { bannerAddress } from '../core/addresses.ts'
import type { Feast } from './feasts.ts'

/** A post with which users tell friends about the app. */
interface Marketing {
  /** The lines. */
  text: string[]
  /**
   * Addresses of square banners, in the order in which their tuples were passed. The posts here
   * have one to three.
   */
  pictures: string[]
  /** The post comes out before this feast. */
  feast?: Feast
}

export interface MarketingShelf {
  /**
   * 81 to 83 under tab 2 and 91 under tab 4, so no number occurs twice across the tabs.
   */
  id: number
  name: string
  posts: Marketing[]
}

/**
 * The order counts, because `square` takes the tuple apart by position. The first three are all
 * strings, so swapping two of them would still pass the type check. The emoji is given by its
 * name, such as 'sunrise'.
 */
type Words = [title: string, subtitle: string, emoji: string, hue: number]

const square = ([title, subtitle, emoji, hue]: Words) =>
  bannerAddress({ title, subtitle, emoji, hue, width: 900, height: 900 })

/**
 * The split swallows a line break together with the indentation after it, so the template strings
 * can be indented like the code. A text on two source lines becomes two entries without leading
 * spaces. A blank line between them would vanish, because `\s*` matches further line breaks too.
 */
const post = (text: string, ...pictures: Words[]): Marketing => ({
  text: text.trim().split(/\n\s*/),
  pictures: pictures.map(square),
})

/**
 * Takes the feast and then exactly what `post` takes: the rest parameter borrows its parameter
 * types, so a change to that signature carries over to the greetings.
 */
const greeting = (feast: Feast, ...words: Parameters<typeof post>): Marketing => ({ ...post(...words), feast })

/** Material for WeChat Moments, by the position of the tab. */
export const marketingShelves: Record<number, MarketingShelf[]> = {
  2: [
    {
      id: 81,
      name: '早安晚安',
      posts: [
        post(
          `早安！今天也要好好吃饭，好好省钱。
          打开小鹿领张券，早餐的豆浆油条就赚回来啦～`,
          ['早安', '省下的每一分 都是生活的甜', 'sunrise', 32],
        ),
        post(
          `忙了一天，把购物车里最想要的那件拿下吧。
          先查券，再返利，买得开心睡得香。晚安～`,
          ['晚安', '今天也辛苦了 好梦', 'crescent-moon', 245],
        ),
        post(
          `周一不可怕，可怕的是咖啡没领券。
          新的一周，愿你工作顺利，快递都准时。`,
          ['周一快乐', '先喝咖啡 再谈理想', 'hot-beverage', 24],
        ),
        post(
          `周末到啦！睡个懒觉，约个朋友，逛个公园。
          想吃什么先来小鹿看看，外卖红包天天有。`,
          ['周末愉快', '慢下来 享受生活', 'leaf-fluttering-in-wind', 130],
        ),
        post(
          `降温下雨，出门记得带伞加衣。
          家里缺什么，躺着下单就好，让快递小哥慢一点也没关系。`,
          ['天冷加衣', '照顾好自己 比什么都重要', 'umbrella', 205],
        ),
        post(
          `不用等节日，也可以给自己买一束花。
          生活需要一点点仪式感，也需要一点点精打细算。`,
          ['送你一朵小红花', '平凡的日子也在发光', 'tulip', 340],
        ),
      ],
    },
    {
      id: 82,
      name: '省钱科普',
      posts: [
        post(
          `为什么同一件东西，别人总比你买得便宜？
          因为很多商品藏着“隐藏优惠券”，平台页面上根本看不到。
          ✓ 复制商品标题
          ✓ 打开小鹿返利，自动弹出优惠券
          ✓ 领券下单，确认收货后还有返利
          学会这三步，一年省出一部手机`,
          ['隐藏优惠券', '页面上看不到 小鹿能查到', 'magnifying-glass-tilted-left', 14],
          ['三步就省钱', '复制标题 领券 下单', 'mobile-phone', 200],
          ['返利进余额', '确认收货后 可提现', 'money-bag', 45],
        ),
        post(
          `给大家算一笔账：
          一家三口每月网购大概2000元，平均券省10%，返利再拿5%。
          一年下来就是3600元，够全家出去玩一趟。
          东西还是那些东西，只是换了个入口下单。`,
          ['一年能省多少？', '换个入口 下单照旧', 'chart-increasing', 350],
          ['够玩一趟', '省下来的钱 留给生活', 'airplane', 205],
        ),
        post(
          `大促前别急着付款！先做这几件事：
          ① 把想买的都加进购物车，记下现在的价格
          ② 用小鹿查一遍有没有隐藏券
          ③ 清空购物车，从小鹿进去重新加购
          ④ 付款后看看订单有没有预估返利
          收藏这条，大促那天用得上`,
          ['大促避坑指南', '先查价 再领券 后付款', 'spiral-calendar', 28],
        ),
        post(
          `朋友总问：返利是真的吗？钱从哪来？
          商家本来就要花钱打广告，现在把这笔广告费直接返给买东西的人。
          平台不加价，售后也在原来的店铺，一分钱都不会多花。`,
          ['钱从哪里来？', '商家的推广费 返给买的人', 'light-bulb', 46],
        ),
        post(
          `提醒家里长辈：
          凡是说“先交钱才能返利”的，都是骗子。
          正规返利不收任何费用，也不会要您的验证码。
          转给爸妈看看，比什么都重要 ♥`,
          ['防骗提醒', '不交钱 不给码 不转账', 'shield', 212],
        ),
      ],
    },
    {
      id: 83,
      name: '邀请文案',
      posts: [
        post(
          `不是微商，不用囤货，不用拉人头。
          就是每次买东西之前，多花十秒钟领张券。
          用了大半年，真心推荐给身边的朋友，注册免费，扫我的码就行～`,
          ['买东西前', '多花十秒 领张券', 'shopping-bags', 350],
          ['注册免费', '扫码就能用', 'handshake', 30],
        ),
        post(
          `★ 这个月的返利到账啦！
          够我和闺蜜喝十杯奶茶。
          还没用上的姐妹私信我，手把手教你领第一张券。`,
          ['又到账啦', '省下来的奶茶钱', 'bubble-tea', 25],
        ),
        post(
          `★ 新朋友福利：大额券每天更新，注册后在首页就能看到。
          家里要添置东西的，先别急着付款，来问问我有没有券。`,
          ['新人有礼', '每天都有大额券', 'wrapped-gift', 340],
          ['有券吗？', '付款前先问我', 'speech-balloon', 195],
        ),
        post(
          `带娃在家也能有点小收入：
          把自己买过觉得好的东西分享给妈妈群，她们省了钱，我赚了奶粉钱。
          时间自由，不耽误接送孩子。`,
          ['分享也有收入', '买过的好物 说给朋友听', 'teddy-bear', 28],
        ),
      ],
    },
  ],
  4: [
    {
      id: 91,
      name: '节日海报',
      posts: [
        greeting('newYear', `★ 新年快乐！愿你钱包鼓鼓，快递不断，平安喜乐。`, [
          '新年快乐',
          '平安喜乐 万事顺意',
          'red-envelope',
          2,
        ]),
        greeting('lanterns', `★ 元宵节到，汤圆甜甜，日子圆圆。`, [
          '元宵喜乐',
          '人月两圆 共此灯火',
          'red-paper-lantern',
          8,
        ]),
        greeting('lovers', `♥ 今天，记得对喜欢的人说一句喜欢。`, ['浪漫加倍', '把心意 送到身边', 'rose', 345]),
        greeting('mothers', `♥ 妈妈，您辛苦了。这次换我来照顾您。`, ['感恩母亲', '陪伴是最好的礼物', 'bouquet', 335]),
        greeting('children', `★ 愿每个大朋友，都保留一点孩子气。`, ['童心未泯', '大朋友也要过节', 'balloon', 205]),
        greeting('moon', `★ 海上生明月，天涯共此时。中秋快乐！`, ['中秋团圆', '月圆人圆 事事圆', 'moon-cake', 40]),
        greeting('christmas', `★ 平安夜，愿你的愿望都写进购物车，又都被人悄悄付款。`, [
          '平安喜乐',
          '把愿望 交给圣诞老人',
          'christmas-tree',
          140,
        ]),
      ],
    },
  ],
}
