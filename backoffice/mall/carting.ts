/*
 * Answers the calls of the shopping cart, and those that show the choices of goods and the income
 * from them. letterOf picks one of two carts, and lines are then sought only among the caller's
 * own, so another user's line id finds nothing. Cart lines hold no prices: each listing looks the
 * goods up again and works out price, stock and commission anew. Limits are checked in cart.ts,
 * whose functions return a reason that is passed on as the refusal.
 */
import { levels } from '../accounts/levels.ts'
import { endpoints, forUser, ok, refuse, type Call, type UserCall } from '../endpoints.ts'
import { idsIn, listIn } from '../fields.ts'
import { commissionFor } from '../goods/commission.ts'
import { saveFavorite } from '../goods/favorites.ts'
import { earningFields, notFound, pictureAddress } from '../goods/records.ts'
import { soldIn } from './live-sales.ts'
import { price, yuan } from '../money.ts'
import { cartOf, putInCart, setAmount, setChoice, takeFromCart, type CartLine } from './cart.ts'
import { couponsFor } from '../wares/coupon-book.ts'
import { findMallGoods } from '../wares/shelves.ts'
import { priceOf, type MallGoods, type ShopLetter } from '../wares/goods.ts'
import { stockOf } from '../wares/stock.ts'

/** Calls name carts by number ("2" for local shops) and goods by word. */
const letterOf = (type: string | undefined): ShopLetter => (type === '2' || type === 'o2o' ? 'O' : 'Z')

const namedLine = ({ office, user, fields }: UserCall, letter: ShopLetter) =>
  cartOf(office, user, letter).find(({ id }) => String(id) === fields.id)

/**
 * Ids that aren't in this cart are skipped silently, so callers only have to refuse an empty
 * result.
 */
const namedLines = ({ office, user, fields }: UserCall) => {
  const ids = new Set(idsIn(fields.id))
  return cartOf(office, user, letterOf(fields.type)).filter(({ id }) => ids.has(String(id)))
}

/**
 * `goods_price` is for one piece, but the commission is for the whole line: two pieces at 1500
 * cents earn the commission on 3000.
 */
const lineRecord = (call: UserCall, { id, attr, amount }: CartLine, goods: MallGoods) => {
  const paid = priceOf(goods, attr)
  return {
    id,
    goods_id: goods.id,
    store_id: goods.store.id,
    title: goods.title,
    img: pictureAddress(call, goods.pictures[0]),
    goods_attr: attr.length ? JSON.stringify(attr) : '',
    total_num: amount,
    goods_price: price(paid),
    stock: stockOf(call.office, goods, attr),
    quota: goods.quota,
    levelName: goods.level ? levels[goods.level].name : '',
    commission: yuan(commissionFor(call.user, { paid: paid * amount, rate: goods.rate }).own),
    isModel: goods.variants.length,
    isSelected: false,
  }
}

/** The choices of some goods, with prices and stock. */
const choices = (call: Call, goods: MallGoods) => ({
  goods: { img: pictureAddress(call, goods.pictures[0]), attr: goods.groups },
  attr: goods.variants.map(({ attr, price: cents }) => ({
    attr,
    price: price(cents),
    stock: stockOf(call.office, goods, attr),
  })),
})

export const carting = endpoints({
  'o2o_mall_cart/index': forUser((call) => {
    const { office, user, fields } = call
    // Lines whose goods are no longer found are hidden from the list but stay in the cart.
    const lines = cartOf(office, user, letterOf(fields.type)).flatMap((line) => {
      const goods = findMallGoods(office, line.letter, line.goodsId)
      return goods ? [{ line, goods }] : []
    })
    // The set compares store objects, so a shop with several lines is listed once if its goods
    // share one object.
    const stores = new Set(lines.map(({ goods }) => goods.store))
    return ok({
      data: lines.map(({ line, goods }) => lineRecord(call, line, goods)),
      store: [...stores].map((store) => ({
        id: store.id,
        shop_name: store.name,
        shop_logo: pictureAddress(call, store.logo),
        isCoupon: couponsFor(office, store).length,
      })),
    })
  }),

  'o2o_details/addShopCart': forUser(({ office, user, fields }) => {
    const goods = findMallGoods(office, letterOf(fields.type), fields.goodsid)
    if (!goods) return notFound()
    const { anchor_id: anchor, recordId: record, videoId: video } = fields
    // The call only claims a live room or video; soldIn decides whether it counts for these goods.
    // The goods go into the cart either way.
    const live = soldIn(office, { anchor, record, video }, goods.id)
    const problem = putInCart(office, user, goods, listIn(fields.attr), live)
    return problem ? refuse(problem) : ok('', '添加成功')
  }),

  /** Sets the number of pieces to `nums`, or changes it by `num`. */
  'o2o_mall_cart/modifyAmount': forUser((call) => {
    const { office, user, fields } = call
    // The cart is named by `apitupe` here, because `type` tells the direction of the change.
    const line = namedLine(call, letterOf(fields.apitupe))
    if (!line) return refuse('购物车中没有该商品')
    // With `type` "2" and `num` "1", a line of 3 becomes 2. If `nums` is given, this step is
    // ignored. setAmount refuses results below 1 and input that isn't a number.
    const step = fields.type === '2' ? -Number(fields.num) : Number(fields.num)
    const problem = setAmount(office, user, line, fields.nums ? Number(fields.nums) : line.amount + step)
    return problem ? refuse(problem) : ok('', '修改成功')
  }),

  'o2o_mall_cart/alterAttr': forUser((call) => {
    const line = namedLine(call, letterOf(call.fields.type))
    if (!line) return refuse('购物车中没有该商品')
    // No "|" comes first here, unlike in newRisemoney: "红色|XL" gives both values. The line may
    // take in another one that has this choice already.
    const problem = setChoice(call.office, call.user, line, (call.fields.attr ?? '').split('|'))
    return problem ? refuse(problem) : ok('', '修改成功')
  }),

  'o2o_mall_cart/del': forUser((call) => {
    const lines = namedLines(call)
    if (!lines.length) return refuse('请选择商品')
    takeFromCart(call.office, lines)
    return ok('', '删除成功')
  }),

  /** Adds the goods to the favourites. They also stay in the cart. */
  'o2o_mall_cart/collection': forUser((call) => {
    const lines = namedLines(call)
    if (!lines.length) return refuse('请选择商品')
    // Two choices of the same goods are two lines, so the goods may be saved twice in one call.
    for (const { letter, goodsId } of lines) saveFavorite(call.office, call.user, letter, goodsId)
    return ok('', '移入收藏夹成功')
  }),

  'o2o_mall_cart/goodsAttr'(call) {
    const goods = findMallGoods(call.office, letterOf(call.fields.type), call.fields.goods_id)
    return goods ? ok(choices(call, goods)) : notFound()
  },

  /** The buyer's income with this choice. `attr` has a "|" before each value, such as "|红色|XL". */
  'o2o_details/newRisemoney'(call) {
    const goods = findMallGoods(call.office, letterOf(call.fields.type), call.fields.goods_id)
    if (!goods) return notFound()
    // "|红色|XL" splits into an empty text, "红色" and "XL"; the first is dropped, so that the rest
    // matches the groups of the goods.
    const [, ...attr] = (call.fields.attr ?? '').split('|')
    return ok(earningFields(call, { paid: priceOf(goods, attr), rate: goods.rate }))
  },
})
