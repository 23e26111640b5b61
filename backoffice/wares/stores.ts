import type { Picture } from '../goods/catalogue.ts'
import { dice } from '../core/random.ts'
import { cities } from './cities.ts'
import { tradeGroups, type Trade, type TradeGroup } from '../goods/tables/trades.ts'

/** A shop of the self-run mall, or a local shop that one can walk to. Money is in cents. */
export interface Store {
  kind: 'mall' | 'o2o'
  id: string
  name: string
  logo: Picture
  /** Its line of business, in one word. */
  line: string
  score: number
  /** The opening coupon: from which amount on, and how much it takes off. Both are 0 if there is none. */
  promotion: { from: number; off: number }
  city: string
  address: string
  lng: number
  lat: number
  hours: string
  delivery: string
  mobile: string
  announcement: string
  /** Its promises, by the app's names. */
  promises: string[]
  /** Its account at the customer-service chat. Empty without one. */
  chat: { key: string; agent: string }
  /** Its QQ number. Empty without one. */
  qq: string
  /** The picture behind the name. The merchant adds it, like the next three. */
  ground?: string
  category?: number
  /** The person to whom the operator writes. */
  contact?: string
  email?: string
  /** The receiver of returned goods. */
  returns?: { name: string; mobile: string }
}

const noChat = { key: '', agent: '' }

/** A local shop with its chain and trade. */
export interface LocalShop extends Store {
  chain: string
  group: TradeGroup
  trade: Trade
}

const chains = tradeGroups.flatMap((group) =>
  group.trades.flatMap((trade) => trade.chains.map((chain) => ({ group, trade, chain }))),
)

const promotions = [
  { from: 0, off: 0 },
  { from: 10000, off: 1000 },
  { from: 20000, off: 3000 },
]

/** A branch of every chain in every city, each within half an hour's walk of the centre. */
export const localShops: LocalShop[] = cities.flatMap((city, cityIndex) =>
  chains.map(({ group, trade, chain }, index) => {
    const roll = dice(`store ${city.name} ${chain}`)
    const street = city.streets[index % city.streets.length]
    return {
      kind: 'o2o',
      id: String(701 + cityIndex * 100 + index),
      name: `${chain}（${street}店）`,
      logo: { icon: trade.offers[0].icon, hue: roll.between(0, 359) },
      chain,
      group,
      trade,
      line: trade.name,
      category: trade.id,
      score: roll.between(38, 50) / 10,
      mobile: `400-000-${roll.between(1000, 9999)}`,
      promotion: roll.pick(promotions),
      city: city.name,
      address: `${city.name}市${street}${roll.between(8, 480)}号`,
      lng: city.lng + (roll.next() - 0.5) * 0.06,
      lat: city.lat + (roll.next() - 0.5) * 0.06,
      hours: trade.hours,
      delivery: trade.delivery,
      announcement: `欢迎光临${chain}！${trade.hours}营业，到店出示核销码即可使用，${trade.delivery ? '也可以外送，' : ''}节假日通用。`,
      promises: ['appointment', 'return_goods', ...(roll.chance(0.6) ? ['wifi'] : [])],
      chat: index % 3 ? { key: 'xiaolu-local', agent: String(3000 + index) } : noChat,
      qq: '',
    }
  }),
)

/** The shops of the self-run mall, by the ids of the goods categories that they sell. */
const halls: [name: string, line: string, icon: string, categories: number[]][] = [
  ['何记茶铺', '茶叶', 'teacup-without-handle', []],
  ['小鹿自营服饰馆', '服饰', 'dress', [1, 2, 3]],
  ['小鹿自营鞋包馆', '鞋包配饰', 'handbag', [4, 5, 6]],
  ['小鹿自营美妆馆', '美妆个护', 'lipstick', [7]],
  ['小鹿自营母婴馆', '母婴', 'teddy-bear', [8]],
  ['小鹿自营食品馆', '食品', 'cherries', [9]],
  ['小鹿自营居家馆', '居家', 'couch-and-lamp', [10]],
  ['小鹿自营电器馆', '数码家电', 'headphone', [11, 12]],
  ['小鹿自营乐活馆', '运动文具宠物', 'basketball', [13, 14, 15]],
]

export const mallShops: Store[] = halls.map(([name, line, icon], index) => ({
  kind: 'mall',
  id: String(601 + index),
  name,
  logo: { icon, hue: (index * 40) % 360 },
  line,
  score: 4.6 + (index % 5) / 10,
  promotion: promotions[index % promotions.length],
  city: '杭州',
  address: `杭州市滨盛路${100 + index * 6}号`,
  lng: 120.2155,
  lat: 30.2532,
  hours: '9:00-22:00',
  delivery: '',
  mobile: '400-000-1234',
  announcement: `${line}正品直供，七天无理由退换。有任何问题请联系客服，我们会尽快为您处理。`,
  promises: [...(index ? [] : ['free_delivery']), 'price_protection', 'genuine_guarantee', 'delivery'],
  chat: { key: 'xiaolu-mall', agent: String(2001 + index) },
  qq: index % 2 ? '' : String(800_012_340 + index),
}))

/** The shop that sells a category of goods in the self-run mall. */
export const hallOf = (category: number): Store =>
  mallShops[halls.findIndex(([, , , categories]) => categories.includes(category))]

/** A new shop in the mall, as it is before its merchant fills in anything. */
export const newShop = (known: Pick<Store, 'id' | 'name'>): Store => ({
  kind: 'mall',
  logo: { icon: 'convenience-store', hue: (Number(known.id) * 47) % 360 },
  line: '',
  score: 5,
  promotion: promotions[0],
  promises: [],
  city: '',
  address: '',
  lng: 0,
  lat: 0,
  hours: '9:00-22:00',
  delivery: '',
  mobile: '',
  announcement: '',
  chat: noChat,
  qq: '',
  ...known,
})
