import { absolute, bannerAddress } from '../core/addresses.ts'
import { endpoints, type Endpoint } from '../endpoints.ts'
import { finalPrice, goodsOn, isBargain, type Goods } from '../goods/catalogue.ts'
import { commissionFor } from '../goods/commission.ts'
import { page } from '../core/paging.ts'
import { card, type Reader } from '../goods/records.ts'
import { isIn } from '../goods/search.ts'
import { goodsPage, selection, sorted } from '../goods/selections.ts'
import { own } from '../own.ts'

/** A selection of PDD's goods on one theme. */
interface Venue {
  id: number
  name: string
  subtitle: string
  emoji: string
  hue: number
  goods: readonly Goods[]
}

const onPdd = goodsOn('pdd')

const venue = (
  id: number,
  [name, subtitle, emoji, hue]: [string, string, string, number],
  includes: (goods: Goods) => boolean,
): Venue => ({ id, name, subtitle, emoji, hue, goods: onPdd.filter(includes) })

const among =
  (...ids: number[]) =>
  (goods: Goods) =>
    ids.some((id) => isIn(goods, id))

const venues = [
  venue(1, ['囤货大集', '零食坚果 一站囤齐', 'firecracker', 8], among(901, 903)),
  venue(2, ['产地鲜果', '果园直发 坏果包赔', 'red-apple', 350], among(902)),
  venue(3, ['冬日暖衣', '外套毛衣 断码清仓', 'scarf', 210], among(104, 203, 603)),
  venue(4, ['百亿补贴电器', '大牌家电 比价全网', 'television', 255], among(12)),
  venue(5, ['宝宝用品馆', '喂养玩具 妈妈都在买', 'baby-bottle', 35], among(8)),
  venue(6, ['19.9封顶', '不到一杯奶茶钱', 'coin', 45], (goods) => finalPrice(goods) <= 1990),
  venue(7, ['居家焕新', '收纳床品 给家换个样', 'couch-and-lamp', 155], among(10)),
  venue(8, ['美妆囤货节', '一年的护肤一次买够', 'lipstick', 335], among(7)),
  venue(9, ['跑起来', '跑鞋装备 从今天开始', 'running-shoe', 190], among(401, 13)),
  venue(10, ['毛孩子的年夜饭', '猫粮狗粮 满减叠券', 'cat-face', 25], among(15)),
  venue(11, ['桌面数码', '耳机键盘 一线好物', 'headphone', 270], among(11)),
  venue(12, ['开学季', '文具背包 提前备好', 'backpack', 130], among(14, 502)),
]

/** The average earnings of the user, in per cent of the price. */
function averageRate({ user }: Reader, goods: readonly Goods[]) {
  const paid = goods.reduce((sum, one) => sum + finalPrice(one), 0)
  const earned = goods.reduce((sum, one) => sum + commissionFor(user, { paid: finalPrice(one), rate: one.rate }).own, 0)
  return paid ? Math.round((earned / paid) * 1000) / 10 : ''
}

const themeVenue: Endpoint = (call) => {
  const { id } = call.fields
  if (id) return goodsPage(call, venues.find((one) => String(one.id) === id)?.goods ?? [])
  return page(venues, call.fields, 20, ({ id, name, subtitle, emoji, hue, goods }) => ({
    id,
    name,
    image_url: absolute(call.siteUrl, bannerAddress({ title: name, subtitle, emoji, hue, width: 1030, height: 430 })),
    rate: averageRate(call, goods),
    goods: goods.slice(0, 3).map((one) => card(call, one)),
    goods_num: goods.length,
  }))
}

/** The recommended lists, by `material_id`. Other ids show all of PDD's goods. */
const recommended: Record<string, readonly Goods[]> = {
  0: onPdd.filter((goods) => finalPrice(goods) <= 990),
  1: sorted(onPdd, ({ volume }) => volume),
  2: onPdd.filter((goods) => isBargain(goods) && goods.shop.name.includes(goods.brand)),
}

const lists: Record<string, Endpoint> = {
  themeVenue,
  recommend: (call) => goodsPage(call, own(recommended, call.fields.material_id) ?? onPdd),
  hotGoods(call) {
    const fields = { ...call.fields, material_id: call.fields.sort_type }
    return goodsPage(call, selection('pdd', { ...call, fields }))
  },
}

export const pddVenues = endpoints({
  'pdd_special/index': (call) => (own(lists, call.fields.specialtype) ?? lists.recommend)(call),
})
