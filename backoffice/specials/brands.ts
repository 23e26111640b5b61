import { absolute, brandAddress } from '../core/addresses.ts'
import { endpoints, ok, refuse } from '../endpoints.ts'
import { catalogue, type Goods } from '../goods/catalogue.ts'
import { shopLink } from '../goods/links.ts'
import { page, pageWithin } from '../core/paging.ts'
import { dice } from '../core/random.ts'
import { card, type Reader } from '../goods/records.ts'
import { categories, type Category } from '../goods/tables/index.ts'
import { yuan } from '../money.ts'
import { stories } from './stories.ts'

/** A brand that the operator promotes, with the goods of its own shops. */
interface Brand {
  id: number
  name: string
  since: string
  hue: number
  introduction: string
  category: Category
  /** First one of each kind that has a coupon, then the hottest. */
  goods: Goods[]
}

/** Puts one of each kind that has a coupon first, so that short lists show different goods. */
function varied(goods: Goods[]) {
  const firsts = goods.filter(
    (one, index) => one.coupon && goods.findIndex(({ kind, coupon }) => coupon && kind === one.kind) === index,
  )
  return [...new Set([...firsts, ...goods])]
}

/** The goods of the platforms on which brands have shops of their own. */
const inOwnShops = catalogue.filter(({ letter }) => 'BJWS'.includes(letter))

function brandOf(category: Category, name: string, index: number): Brand[] {
  const goods = inOwnShops.filter((one) => one.category === category && one.brand === name)
  if (!goods.length) return []
  const roll = dice(`brand ${name}`)
  const since = String(roll.between(1992, 2021))
  // Two of three brands get the longer introduction.
  const [long, short] = stories[category.id]
  const introduction = (index % 3 === 2 ? short : long)(since)
  return [
    {
      id: category.id * 100 + index,
      name,
      since,
      hue: roll.between(0, 359),
      introduction,
      category,
      goods: varied(goods),
    },
  ]
}

const heatOf = ({ goods }: Brand) => goods.slice(0, 3).reduce((sum, { heat }) => sum + heat, 0)

/** The brands with the hottest goods first. */
const brands = categories
  .flatMap((category) => category.brands.flatMap((name, index) => brandOf(category, name, index)))
  .sort((one, other) => heatOf(other) - heatOf(one))

const logo = ({ siteUrl }: Pick<Reader, 'siteUrl'>, brand: Brand) => absolute(siteUrl, brandAddress(brand))

/** The tabs of the big brands. The app knows them by their positions. */
const tabs: { name: string; brands: Brand[] }[] = [
  { name: '精选', brands: brands.slice(0, 30) },
  ...categories.map(({ id, name }) => ({ name, brands: brands.filter(({ category }) => category.id === id) })),
]

export const bigBrands = endpoints({
  'brand_promote/cateLists': () => ok(tabs.map(({ name }) => name)),

  'brand_promote/lists': (call) =>
    page(tabs[Number(call.fields.cid)]?.brands ?? [], call.fields, 10, (brand) => ({
      id: brand.id,
      name: brand.name,
      image_url: logo(call, brand),
      introduce: brand.introduction,
      goods: brand.goods.slice(0, 3).map((goods) => card(call, goods)),
    })),

  'brand_promote/detials'(call) {
    const brand = brands.find(({ id }) => String(id) === call.fields.id)
    if (!brand) return refuse('品牌不存在')
    return pageWithin(brand.goods, call.fields, 10, (goods) => card(call, goods), 'goodslist')
  },
})

/** The brands with a shop on Tmall, and its goods. */
const shops = brands.flatMap((brand) => {
  const goods = brand.goods.filter(({ letter }) => letter === 'B')
  return goods.length ? { ...brand, goods } : []
})

/** The line below the name of a shop. */
function offer({ goods }: Brand) {
  const most = Math.max(...goods.map(({ coupon }) => coupon))
  return most ? `领券最高减${yuan(most)}元` : `${goods.length}款好物在售`
}

export const brandShops = endpoints({
  'brand_shop/cateList': () => ok([[0, '精选'], ...categories.map(({ id, name }) => [id, name])]),

  'brand_shop/index': (call) =>
    page(
      shops.filter(({ category }) => ['0', String(category.id)].includes(call.fields.cid)),
      call.fields,
      20,
      (brand) => ({
        id: brand.id,
        cid: brand.category.id,
        name: brand.name,
        details: offer(brand),
        img: logo(call, brand),
        url: shopLink(call, brand.goods[0].shop.id, call.user),
        status: 1,
      }),
    ),
})
