import { addressOf, addressRecord, fullAddress, isLongAddress, longAddress } from '../accounts/address-book.ts'
import { levels } from '../accounts/levels.ts'
import { takePayProof } from '../accounts/pay-password.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { idsIn, recordsIn, textsIn } from '../fields.ts'
import { pictureAddress } from '../goods/records.ts'
import { soldIn } from './live-sales.ts'
import { cents, yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { balance, points } from '../trade/books.ts'
import { ordersOf, rest } from '../trade/orders.ts'
import { affordable, place, priced, type OrderRequest } from '../trade/place.ts'
import type { Order } from '../trade/state.ts'
import type { Line } from '../trade/sums.ts'
import { mayBuy, piecesLeft } from '../trade/buyers.ts'
import { cartOf, holds, takeFromCart, type CartLine } from './cart.ts'
import { couponsFor } from '../wares/coupon-book.ts'
import { holdingsOf, isGoodFor } from '../trade/holdings.ts'
import { findMallGoods } from '../wares/shelves.ts'
import { choiceIn, choiceText, isChoice, type MallGoods, type ShopLetter } from '../wares/goods.ts'
import type { Postage } from '../wares/postage.ts'
import { storeRecord } from '../wares/records.ts'
import { resaleOf } from './small-shops.ts'
import { stockOf } from '../wares/stock.ts'

const chosenLines = ({ office, user, fields }: UserCall, letter: ShopLetter): CartLine[] => {
  const ids = new Set(idsIn(fields.goodsId))
  return cartOf(office, user, letter).filter(({ id }) => ids.has(String(id)))
}

/** The purchases that a call names: lines of the cart, or one choice of some goods. */
function requestsIn(call: UserCall, letter: ShopLetter): OrderRequest[] {
  const { fields } = call
  if (fields.type === '1')
    return chosenLines(call, letter).flatMap(({ goodsId, attr, amount }) => {
      const goods = findMallGoods(call.office, letter, goodsId)
      return goods ? [{ goods, attr, count: amount }] : []
    })
  const goods = findMallGoods(call.office, letter, fields.listId)
  const attr = textsIn(fields, 'listAttr')
  if (!goods || !isChoice(goods, attr)) return []
  const resale = resaleOf(call.office, fields.shareuid, goods)
  return [{ goods, attr, count: Math.max(Number(fields.listNumber) || 1, 1), resale }]
}

/** The rule by which the app calculates the postage for another number of pieces. */
const postageRule = ({ per, fee, freeFrom, far }: Postage) => ({
  pattern: per === 'piece' ? 3 : 2,
  content: {
    postage: yuan(fee),
    num: freeFrom,
    specialaddress: far?.provinces.join(',') ?? '',
    specialpostage: yuan(far?.fee ?? 0),
    specialnum: far?.freeFrom ?? 0,
  },
})

/** Some local shops don't deliver, such as hairdressers. */
const isPickUpOnly = ({ letter, store }: MallGoods) => letter === 'O' && !store.delivery

/** Since the goods were put into the cart, the stock may have become smaller. */
const inStock = (office: Office, request: OrderRequest): OrderRequest => ({
  ...request,
  count: Math.min(request.count, Math.max(stockOf(office, request.goods, request.attr), 1)),
})

/**
 * The requests that the purchase limits allow. A limit counts all choices of the goods; the first requests use it up.
 */
function withinLimits({ office, user }: UserCall, requests: OrderRequest[]): Set<OrderRequest> {
  const taken = new Map<MallGoods, number>()
  const fits = ({ goods, count }: OrderRequest) => {
    const all = (taken.get(goods) ?? 0) + count
    if (all > (piecesLeft(office, user, goods) ?? Infinity)) return false
    taken.set(goods, all)
    return true
  }
  return new Set(requests.filter(fits))
}

/** The costs of the requests. Those that can't be ordered use no balance and no points. */
function linesFor(
  { office, user }: UserCall,
  requests: OrderRequest[],
  allowed: Set<OrderRequest>,
  address: string,
): Line[] {
  const lines = requests.map((request) => {
    const isOrderable =
      allowed.has(request) && stockOf(office, request.goods, request.attr) > 0 && mayBuy(user, request.goods)
    return { ...priced(office, user, request, address), ...(!isOrderable && { balance: 0, points: 0 }) }
  })
  return affordable(office, user, lines)
}

function lineRecord(call: UserCall, request: OrderRequest, line: Line, isAllowed: boolean) {
  const { office, user } = call
  const { goods, attr } = request
  const stock = stockOf(office, goods, attr)
  const { price, count, postage, balance, points } = line
  // The user may hold a coupon that the shop doesn't offer any more.
  const isOffered = couponsFor(office, goods.store, [goods]).length > 0
  return {
    goods_id: goods.id,
    title: goods.title,
    img: pictureAddress(call, goods.pictures[0]),
    goods_attr: choiceText(goods, attr),
    goods_price: yuan(price),
    recordMoney: yuan(price),
    total_num: count,
    stock,
    quota: goods.quota,
    buyTime: piecesLeft(office, user, goods) ?? '',
    lose: stock > 0 && isAllowed ? 1 : 0,
    xianzhi: goods.level ? 1 : 0,
    quanxian: mayBuy(user, goods) ? 1 : 0,
    levelName: goods.level ? levels[goods.level].name : '',
    subtotal: yuan(price * count + postage),
    postage: yuan(postage),
    ...postageRule(goods.postage),
    is_goshop: isPickUpOnly(goods) ? 1 : 0,
    coupon: isOffered || holdingsOf(office, user).some((holding) => isGoodFor(office, holding, goods)) ? 1 : 0,
    balance: balance ? 1 : 0,
    balance_astrict: yuan(balance),
    balance_bai: yuan(balance),
    integral: points ? 1 : 0,
    integral_astrict: yuan(points),
    integral_bai: yuan(points),
    integral_score: points,
    standard: storeRecord(call, goods.store).standard,
  }
}

const settlement = (letter: ShopLetter) =>
  forUser((call) => {
    const { office, user, fields } = call
    const requests = requestsIn(call, letter).map((request) => inStock(office, request))
    if (!requests.length) return refuse('商品已下架')
    const address = addressOf(office, user, fields.addressId)
    const allowed = withinLimits(call, requests)
    const lines = linesFor(call, requests, allowed, address ? fullAddress(address) : '')
    const lists = requests.map((request, index) => lineRecord(call, request, lines[index], allowed.has(request)))
    return ok({
      lists,
      balance: lists.some((line) => line.balance) ? 1 : 0,
      integral: lists.some((line) => line.integral) ? 1 : 0,
      inte: 0.01,
      score: points(office, user),
      money: yuan(balance(office, user)),
      address: address ? addressRecord(address) : '',
    })
  })

/**
 * The purchases that the app orders. `undefined` if some goods are no longer sold. The amounts that it sends are only
 * compared.
 */
function orderedIn(call: UserCall, letter: ShopLetter): OrderRequest[] | undefined {
  const { office, fields } = call
  const { anchorId: anchor, recordId: record, videoId: video } = fields
  const lines = chosenLines(call, letter)
  const requests = recordsIn(fields, 'orderData').map(
    ({ good_id, goods_attr = '', good_num, goods_price, postage, remark, holdid, isgoshop, ...off }) => {
      const goods = findMallGoods(office, letter, good_id)
      const attr = goods ? choiceIn(goods, goods_attr) : []
      const inCart = goods && lines.find((line) => holds(line, goods, attr))
      return (
        goods && {
          goods,
          attr,
          count: Number(good_num),
          seenPrice: cents(goods_price),
          seenPostage: cents(postage),
          seenOff: { balance: cents(off.balancebai), points: cents(off.integralbai) },
          note: remark,
          holding: Number(holdid) || undefined,
          // Only local shops have goods to pick up.
          pickUp: letter === 'O' && (isgoshop === '1' || isPickUpOnly(goods)),
          live: soldIn(office, { anchor, record, video }, goods.id) ?? inCart?.live,
          // The mini program sends the member in whose small shop the buyer is.
          resale: resaleOf(office, fields.shareuid, goods),
        }
      )
    },
  )
  return requests.every((request) => request !== undefined) ? requests : undefined
}

/** The orders in the form in which the app pays them. */
const payable = (orders: Order[]) =>
  orders.map(({ number, part, sum }) => ({ goods_order: number, goods_sonorder: part, pay_price: yuan(rest(sum)) }))

const placed = (orders: Order[]) => {
  const [{ uid, title, number }] = orders
  return ok({ uid, title, order: number, data: payable(orders) }, '下单成功')
}

const ordering = (letter: ShopLetter) =>
  forUser((call) => {
    const { office, user, fields } = call
    const mark = fields.orderMark || undefined
    const before = ordersOf(office, user).filter((order) => mark && order.mark === mark)
    if (before.length) return placed(before.reverse())

    const requests = orderedIn(call, letter)
    const { address_man: name = '', address_mobile: mobile = '', address_site: address = '' } = fields
    if (!requests) return refuse('商品已下架')
    if (!name || !mobile || !address) return refuse('请设置收货地址')
    if (isLongAddress({ name, mobile, address })) return longAddress

    const orders = place(office, user, requests, {
      receiver: { name, mobile, address },
      balance: fields.moneyStatus === '1',
      points: fields.scoreStatus === '1',
      prove: () => takePayProof(office, user, fields.verifyToken),
    })
    if (typeof orders === 'string') return refuse(orders)
    for (const order of orders) order.mark = mark
    const isOrdered = (line: CartLine) => requests.some(({ goods, attr }) => holds(line, goods, attr))
    takeFromCart(office, chosenLines(call, letter).filter(isOrdered))
    return placed(orders)
  })

export const settlements = endpoints({
  'mall_order_settlement/index': settlement('Z'),
  'mall_order_settlement/pay': ordering('Z'),
  'o2o_order_settlement/index': settlement('O'),
  'o2o_order_settlement/pay': ordering('O'),
})
