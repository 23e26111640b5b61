import type { User } from '../../accounts/users.ts'
import { brandAddress } from '../../core/addresses.ts'
import { goodsOn, type Picture } from '../../goods/catalogue.ts'
import { shareOf } from '../../goods/commission.ts'
import type { Platform } from '../../goods/platforms.ts'
import { yuan } from '../../money.ts'
import { categories as told, travel, type ToldShop } from './table.ts'

export interface Ware {
  id: string
  title: string
  picture: Picture
  /** Cents. */
  price: number
  /** The commission that the shop pays, as a part of the price. */
  rate: number
}

/** Goods with the same commission. */
export interface Shelf {
  kind: string
  rate: number
  wares: Ware[]
}

/** An online shop of another firm. It pays a commission for orders of the operator's members. */
export interface RebateShop extends Pick<ToldShop, 'name' | 'slogan' | 'since' | 'hue' | 'notes'> {
  /** Calls name it `plan_id`. */
  id: string
  category: number
  shelves: Shelf[]
  /** Set if the shop is a shopping platform, whose goods the app has itself. */
  platform?: { type: Platform; url: string }
}

/** The platforms are listed as shops, too. Their commission comes from their goods. */
const platforms: [name: string, since: string, hue: number, type: Platform, url: string][] = [
  ['天猫', '2012', 350, 'tb', 'https://www.tmall.com/'],
  ['京东', '2004', 2, 'jd', 'https://www.jd.com/'],
  ['拼多多', '2015', 6, 'pdd', 'https://mobile.yangkeduo.com/'],
  ['唯品会', '2008', 322, 'vip', 'https://www.vip.com/'],
  ['苏宁易购', '1999', 40, 'suning', 'https://www.suning.com/'],
]

function shelvesOf(type: Platform): Shelf[] {
  const best = new Map<string, number>()
  for (const { category, rate } of goodsOn(type)) best.set(category.name, Math.max(rate, best.get(category.name) ?? 0))
  return [...best].map(([kind, rate]) => ({ kind, rate, wares: [] }))
}

const bigShops = platforms.map(([name, since, hue, type, url], index): RebateShop => ({
  id: String(101 + index),
  name,
  since,
  hue,
  category: 1,
  slogan: `${name}的优惠券和返利`,
  shelves: shelvesOf(type),
  notes: ['返利以商品页面显示的金额为准。'],
  platform: { type, url },
}))

const smallShops = told.flatMap(({ shops }, at) =>
  shops.map((shop, index): RebateShop => ({
    ...shop,
    id: String((at + 2) * 100 + index + 1),
    category: at + 2,
    shelves: shop.shelves.map(({ kind, rate, wares }, row) => ({
      kind,
      rate: rate / 100,
      wares: wares.map(([title, icon, yuan], i) => ({
        id: `${row + 1}${i + 1}`,
        title,
        picture: { icon, hue: shop.hue },
        price: Math.round(yuan * 100),
        rate: rate / 100,
      })),
    })),
  })),
)

export const shops = [...bigShops, ...smallShops]

export const categories = ['综合商城', ...told.map(({ name }) => name)].map((name, at) => ({ id: at + 1, name }))

export const findShop = (id: string | undefined) => shops.find((shop) => shop.id === id)

export const findWare = (shop: RebateShop, id: string | undefined) =>
  shop.shelves.flatMap(({ wares }) => wares).find((ware) => ware.id === id)

export const sellsTravel = ({ notes }: RebateShop) => notes.includes(travel)

export const logo = (shop: RebateShop) => brandAddress(shop)

/** A member's rebate, in per cent of the price. Guests see the rate of the lowest level. */
export const rebate = (user: User | undefined, rate: number) =>
  `${yuan(shareOf({ paid: 10_000, rate }, user?.grade ?? 0))}%`

export const bestRate = ({ shelves }: RebateShop) => Math.max(...shelves.map(({ rate }) => rate))
