import { design, type ModuleItem, type PageModule, type Route } from '../../core/designs.ts'
import {
  banner,
  card,
  categoryTab,
  firstCard,
  footBar,
  goodsList,
  header,
  heading,
  icon,
  largeCoupons,
  special,
  superChannels,
} from '../../shell/designs/parts.ts'
import { category, material, page, recommended, routes } from '../../shell/designs/routes.ts'
import { goodsOn } from '../catalogue.ts'
import { platformOf } from '../platforms.ts'

interface Platform {
  name: string
  colors: [string, string]
  hue: number
  emoji: string
  slogan: string
  /** Channels that only this platform has. */
  channels?: ModuleItem[]
  slides?: Parameters<typeof banner>[0]
  ranking?: Route
}

/** Category number, caption and illustration. A home window shows the first eight of which its platform has goods. */
const categories: [number, string, string][] = [
  [11, '数码', 'headphone'],
  [9, '食品', 'red-apple'],
  [1, '女装', 'dress'],
  [7, '美妆', 'lipstick'],
  [10, '居家', 'couch-and-lamp'],
  [8, '母婴', 'teddy-bear'],
  [4, '鞋靴', 'running-shoe'],
  [13, '运动', 'basketball'],
  [12, '家电', 'television'],
  [2, '男装', 't-shirt'],
  [15, '宠物', 'cat-face'],
]

/** The home window of a platform, from which one searches and finds only its goods. */
function platformHome(
  type: string,
  { name, colors, hue, emoji, slogan, channels, slides = [], ranking }: Platform,
): PageModule[] {
  const [color] = colors
  const goods = goodsOn(platformOf(type))
  const sold = categories.filter(([cid]) => goods.some(({ category }) => category.id === cid)).slice(0, 8)
  return [
    header(colors, `在${name}里搜好物`, {
      categories: sold.slice(0, 4).map(([cid, text, picture]) => categoryTab(text, picture, cid, type)),
    }),
    banner(
      [
        {
          title: `${name}好物`,
          subtitle: slogan,
          button: '先领券再买',
          emoji,
          hue,
          route: page('search', 'search', { type }),
        },
        ...slides,
      ],
      card({ margin_top: 10 }),
    ),
    {
      moduleName: 'Adtool',
      public: firstCard({ padding_top: 10, padding_bottom: 10 }),
      private: { rownum: 4 },
      dataset: sold.map(([cid, text, picture]) => icon(text, picture, category(text, cid, type))),
    },
    ...(channels ? [superChannels(channels)] : []),
    largeCoupons(type, color),
    heading('为你推荐', 'sparkling-heart', ranking && { text: '实时榜单', route: ranking }),
    goodsList(special(type, 'hot', { pageSize: '20' })),
    footBar(type),
  ]
}

const platforms: Record<string, Platform> = {
  jd: {
    name: '京东',
    colors: ['#e2231a', '#f5533d'],
    hue: 8,
    emoji: 'package',
    slogan: '自营次日达，返利另算',
    channels: [
      icon('京东精选', 'gem-stone', material('featured-goods', 'selectGoods', '精选商品')),
      icon('京东秒杀', 'alarm-clock', material('featured-goods', 'seckillGoods', '京东秒杀')),
    ],
  },
  pdd: {
    name: '拼多多',
    colors: ['#e8402f', '#ff7a45'],
    hue: 20,
    emoji: 'red-envelope',
    slogan: '百亿补贴，券后更低',
    channels: [
      icon('主题会场', 'party-popper', routes.venues),
      icon('9.9包邮', 'strawberry', recommended('0')),
      icon('今日爆款', 'fire', recommended('1')),
      icon('品牌清仓', 'label', recommended('2')),
      icon('热销榜', 'trophy', routes.hotSale),
    ],
    slides: [
      {
        title: '爆款热销榜',
        subtitle: '几十万人拼过的好货',
        button: '看榜单',
        emoji: 'fire',
        hue: 30,
        route: page('special/hotsale-win', 'pdd-hotsale'),
      },
    ],
    ranking: page('special/hotsale2-win', 'pdd-ranking'),
  },
  vip: {
    name: '唯品会',
    colors: ['#e6168a', '#f25aa8'],
    hue: 330,
    emoji: 'high-heeled-shoe',
    slogan: '大牌折扣，天天上新',
  },
  suning: {
    name: '苏宁',
    colors: ['#f79400', '#ffb43a'],
    hue: 38,
    emoji: 'television',
    slogan: '家电以旧换新，上门安装',
  },
}

for (const [type, platform] of Object.entries(platforms)) design(type, () => platformHome(type, platform))
