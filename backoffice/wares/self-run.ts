import { dice, type Dice } from '../core/random.ts'
import {
  allNames,
  categories,
  kind as readKind,
  type Category,
  type Kind,
  type Subcategory,
} from '../goods/tables/index.ts'
import type { MallGoods, Variant } from './goods.ts'
import { freeDelivery, postageTemplates, type Postage } from './postage.ts'
import { combinations } from './variants.ts'
import { hallOf, mallShops, type Store } from './stores.ts'

const quotas = [0, 0, 0, 0, 2, 5]

/** The sizes of clothes and shoes, by the ids of the categories. */
const sizes: Record<number, string[]> = {
  1: ['S', 'M', 'L', 'XL'],
  2: ['M', 'L', 'XL', 'XXL'],
  4: ['37', '38', '39', '40', '41'],
}

/** Whether a value is a size of pack. Larger packs cost more, other values all cost the same. */
const isPack = (value: string) => /[\d装套]/.test(value)

function groupsOf(category: Category, { variants }: Kind): string[][] {
  const worn = sizes[category.id]
  if (worn)
    return [
      ['颜色', ...variants],
      ['尺码', ...worn],
    ]
  return [[variants.some(isPack) ? '规格' : '款式', ...variants]]
}

function variantsOf(groups: string[][], price: number, roll: Dice): Variant[] {
  const [first] = groups
  return (
    combinations(groups)
      // Not every colour is made in every size.
      .filter((_, index) => !index || groups.length === 1 || !roll.chance(0.06))
      .map((attr) => ({
        attr,
        price: price + (isPack(attr[0]) ? (first.indexOf(attr[0]) - 1) * Math.round(price / 500) * 100 : 0),
        stock: roll.chance(0.1) ? 0 : roll.between(5, 200),
      }))
  )
}

const stockOf = (variants: Variant[]) => variants.reduce((sum, { stock }) => sum + stock, 0)

/** Heavy goods have postage for each piece. Others have it once for each order. */
function postageOf(store: Store, category: Category, price: number): Postage {
  const [free, dear, cheap, heavy] = postageTemplates.map(({ postage }) => postage)
  if (store.promises.includes('free_delivery')) return free
  if (category.id === 10) return heavy
  return price < 5000 ? cheap : dear
}

function selfRun(store: Store, category: Category, subcategory: Subcategory, kind: Kind, id: number): MallGoods {
  const roll = dice(`self-run ${kind.id} ${id}`)
  const boasts = roll.some(kind.boasts, 2)
  const further = kind.boasts.filter((boast) => !boasts.includes(boast))
  const listPrice = Math.round(roll.skewed(...kind.price)) * 100
  const price = Math.max(Math.round((listPrice * roll.between(62, 88)) / 10_000) * 100 - 10, 990)
  const groups = groupsOf(category, kind)
  const variants = variantsOf(groups, price, roll)
  const hue = roll.between(0, 359)
  return {
    letter: 'Z',
    id: String(id),
    store,
    categories: [category.id, subcategory.id, kind.id],
    shelf: allNames(category, subcategory, kind),
    sort: { category, kind, boasts: [...boasts, ...further].slice(0, 3) },
    title: `${store.name.slice(0, 4)} ${boasts.join('')}${kind.name} ${roll.pick(kind.uses)}`,
    info: `${boasts.join('、')}，七天无理由退换`,
    pictures: [0, 1, 2, 3].map((index) => ({
      icon: kind.icons[index % kind.icons.length],
      hue: (hue + index * 80) % 360,
    })),
    listPrice: Math.max(listPrice, price),
    price,
    groups,
    variants,
    stock: stockOf(variants),
    quota: roll.pick(quotas),
    level: roll.chance(0.06) ? roll.between(1, 2) : 0,
    postage: postageOf(store, category, price),
    rate: roll.between(8, 25) / 100,
    volume: roll.skewed(30, 20_000),
    score: roll.between(42, 50) / 10,
  }
}

const tea = '龙井茶'

/** Two goods of every second kind, and tea, which the tea merchant sells. */
const shelves = categories.flatMap((category) =>
  category.children.flatMap((subcategory) =>
    subcategory.kinds
      .filter((kind, index) => index % 2 === 0 || kind.name === tea)
      .flatMap((kind) => {
        const store = kind.name === tea ? mallShops[0] : hallOf(category.id)
        return [1, 2].map((copy) => selfRun(store, category, subcategory, kind, kind.id * 10 + copy))
      }),
  ),
)

/** Kinds that only the tea merchant sells. */
const teas = `
  碧螺春 | leaf-fluttering-in-wind teacup-without-handle | 69-399 | 明前 洞庭 花果香 手工 | 自饮 送礼 | 50g 100g 250g
  安吉白茶 | herb teapot | 88-499 | 头采 鲜爽 高氨基酸 | 自饮 送长辈 | 100g 250g 礼盒
  铁观音 | teacup-without-handle herb | 59-299 | 安溪 兰花香 清香型 | 办公室 待客 | 125g 250g 500g
  武夷岩茶大红袍 | fallen-leaf teapot | 79-599 | 炭焙 岩韵 耐泡 | 待客 送礼 | 100g 250g 礼盒
  陈年普洱茶饼 | tea-cake | 99-699 | 云南 古树 熟茶 醇厚 | 收藏 送礼 | 357g 2饼装 提装
  茉莉花茶 | blossom teacup-without-handle | 39-199 | 七窨 鲜灵 不苦涩 | 办公室 下午茶 | 100g 250g 500g
  紫砂功夫茶具 | teapot teacup-without-handle | 128-699 | 手工 原矿 泡养 | 待客 乔迁 送礼 | 4件套 6件套 10件套
`

const [food] = categories.filter(({ id }) => id === 9)
const drinks = food.children.at(-1)!

const teaShelf = teas
  .trim()
  .split('\n')
  .map((row, index) => readKind(drinks.id * 100 + 51 + index, row))
  .map((kind) => selfRun(mallShops[0], food, drinks, kind, kind.id * 10 + 1))

/** A gift pack that raises its buyer to a higher grade. */
const parcel = (id: string, name: string, grants: number, price: number, icon: string): MallGoods => ({
  letter: 'Z',
  id,
  store: hallOf(10),
  categories: [],
  shelf: '会员礼包',
  title: `${name}会员礼包 含每日坚果、抽纸和四件套`,
  info: '购买即升级，礼包商品不支持退换',
  pictures: [icon, 'wrapped-gift', 'peanuts', 'bed'].map((each, index) => ({
    icon: each,
    hue: (30 + index * 70) % 360,
  })),
  listPrice: price * 1.5,
  price,
  groups: [],
  variants: [],
  stock: 500,
  quota: 1,
  level: 0,
  grants,
  postage: freeDelivery,
  rate: 0.1,
  volume: 60 * (4 - grants),
  score: 4.9,
})

export const selfRunGoods: readonly MallGoods[] = [
  ...shelves,
  ...teaShelf,
  parcel('9001', '超级', 1, 9900, 'glowing-star'),
  parcel('9002', '代理商', 2, 39900, 'gem-stone'),
]
