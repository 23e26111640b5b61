import { endsWithAccount } from '../accounts/closing.ts'
import { userByUid, type User } from '../accounts/users.ts'
import { levels } from '../accounts/levels.ts'
import { absolute, uploadAddress } from '../core/addresses.ts'
import { letGo } from '../core/uploads.ts'
import { isWithin, periods } from '../core/periods.ts'
import { appSettings } from '../core/settings.ts'
import { endpoints, forUser, ok, refuse, type ServerReply, type UserCall } from '../endpoints.ts'
import { commissionFor } from '../goods/commission.ts'
import { page } from '../core/paging.ts'
import { pictureAddress } from '../goods/records.ts'
import { percent, yuan } from '../money.ts'
import { slice, type Office } from '../office.ts'
import { isValid, rest } from '../trade/orders.ts'
import { trade, type Order } from '../trade/state.ts'
import { findAnyGoods, findMallGoods } from '../wares/shelves.ts'
import { type MallGoods, type ShopLetter } from '../wares/goods.ts'

/** Goods that a member sells in the small shop. */
interface Resold {
  id: number
  uid: number
  letter: ShopLetter
  goodsId: string
  /** The member's addition to the price, in per cent. */
  markup: number
  isOnSale: boolean
  /** Seconds. */
  time: number
}

interface SmallShop {
  name: string
  notice: string
  picture: string
}

/** Whether there are small shops, the lowest grade for one, and the highest markup in per cent. */
const shopSettings = appSettings({ shop_suo: 1, level: 1, dian_bai: 30 }, 'xiaodian')

/** The goods that were sold in small shops before the first day, with their markup. */
function soldBefore(office: Office): Resold[] {
  const sales = trade(office).orders.flatMap(({ source, goodsId = '', sum, since, incomes }) => {
    const income = incomes.find(({ kind }) => kind === 'shop')
    if (!income) return []
    const markup = Math.round((100 * income.amount) / (sum.goods - income.amount))
    return { uid: income.uid, letter: source as ShopLetter, goodsId, markup, isOnSale: true, time: since.open! }
  })
  const first = new Map(sales.reverse().map((one) => [`${one.uid} ${one.letter} ${one.goodsId}`, one]))
  return [...first.values()].reverse().map((one, index) => ({ id: index + 1, ...one }))
}

const smallShops = slice('small-shops', (office) => {
  const goods = soldBefore(office)
  return { shops: {} as Record<number, SmallShop>, goods, lastId: goods.length }
})

endsWithAccount((office, { uid }) => {
  const known = smallShops(office)
  letGo(office, known.shops[uid]?.picture ?? '')
  delete known.shops[uid]
  known.goods = known.goods.filter((one) => one.uid !== uid)
})

const resoldBy = (office: Office, { uid }: User) => smallShops(office).goods.filter((one) => one.uid === uid)

/** The entry for some goods in a member's shop. */
const entryOf = (office: Office, user: User | undefined, { letter, id }: MallGoods) =>
  user && resoldBy(office, user).find((one) => one.letter === letter && one.goodsId === id)

/** The markup of some goods in a member's shop, in per cent. `undefined` if they aren't on sale there. */
export function markupOf(office: Office, user: User | undefined, goods: MallGoods): number | undefined {
  const entry = entryOf(office, user, goods)
  return entry?.isOnSale ? percent(goods.price, entry.markup) : undefined
}

/** The goods that a member has on sale, the latest first. */
export const goodsOnSale = (office: Office, user: User): MallGoods[] =>
  resoldBy(office, user)
    .filter((one) => one.isOnSale)
    .reverse()
    .flatMap(({ letter, goodsId }) => findMallGoods(office, letter, goodsId) ?? [])

/** The price of some goods in a member's shop, in cents. */
export const priceIn = (office: Office, user: User, goods: MallGoods) =>
  goods.price + (markupOf(office, user, goods) ?? 0)

/** Why a member can't have a small shop. `undefined` if they can. */
function objection(office: Office, { grade }: User): string | undefined {
  const { shop_suo, level } = shopSettings(office)
  if (!shop_suo) return '小店功能暂未开启'
  if (levels[grade].agentLevel < level) return '当前等级没有权限,请升级'
}

export const mayResell = (office: Office, user: User) => objection(office, user) === undefined

/**
 * The member in whose shop the goods were found, and the markup in per cent. The app knows them from the shared link.
 */
export function resaleOf(office: Office, uid: number | string | undefined, goods: MallGoods) {
  const seller = userByUid(office, Number(uid))
  const entry = entryOf(office, seller, goods)
  return seller && entry?.isOnSale && mayResell(office, seller) ? { seller, markup: entry.markup } : undefined
}

export const shopOf = (office: Office, { uid, username, avatar }: User): SmallShop =>
  smallShops(office).shops[uid] ?? { name: `${username}的小店`, notice: '', picture: avatar }

const letterOf = (type: string | undefined): ShopLetter => (type === 'o2o' ? 'O' : 'Z')

/** An endpoint for members who may have a small shop. */
export const forShopkeeper = (answer: (call: UserCall) => ServerReply) =>
  forUser((call) => {
    const problem = objection(call.office, call.user)
    return problem ? refuse(problem) : answer(call)
  })

/** The markup that a call names, in per cent, or 0. `undefined` if it isn't allowed. */
function markupIn({ office, fields: { premium_bai = '' } }: UserCall): number | undefined {
  const most = shopSettings(office).dian_bai || 100
  const markup = Number(premium_bai)
  return markup >= 0 && markup <= most ? markup : undefined
}

const record = (call: UserCall) => (entry: Resold) => {
  const goods = findAnyGoods(call.office, entry.letter, entry.goodsId)!
  const added = percent(goods.price, entry.markup)
  return {
    id: entry.id,
    gid: entry.goodsId,
    goods_id: entry.goodsId,
    type: entry.letter === 'O' ? 'o2o' : 'mall',
    title: goods.title,
    img: pictureAddress(call, goods.pictures[0]),
    create_time: entry.time,
    commission: yuan(commissionFor(call.user, { paid: goods.price, rate: goods.rate }).own),
    discount_price: yuan(goods.price),
    dian_bai: entry.markup,
    add_price: yuan(added),
    dian_price: yuan(goods.price + added),
    status: entry.isOnSale ? 1 : 2,
    isFailure: findMallGoods(call.office, entry.letter, entry.goodsId) ? 0 : 1,
  }
}

const listed = ({ office, user, fields }: UserCall, isOnSale: boolean) =>
  resoldBy(office, user)
    .filter((one) => one.letter === letterOf(fields.type) && one.isOnSale === isOnSale)
    .reverse()

/** The entry that a call names, by its id or by the goods. */
const namedEntry = ({ office, user, fields: { id, goods_id, type } }: UserCall) =>
  resoldBy(office, user).find((one) =>
    id ? one.id === Number(id) : one.letter === letterOf(type) && one.goodsId === goods_id,
  )

/** The orders that were placed in a member's shop. */
const salesOf = (office: Office, { uid }: User): Order[] =>
  trade(office).orders.filter(
    (order) =>
      isValid(order) && order.state !== 'open' && order.incomes.some((one) => one.kind === 'shop' && one.uid === uid),
  )

const turnover = (orders: Order[]) => orders.reduce((sum, order) => sum + rest(order.sum), 0)

const earnings = (orders: Order[], { uid }: User) =>
  orders
    .flatMap(({ incomes }) => incomes)
    .filter((income) => income.uid === uid)
    .reduce((sum, { amount }) => sum + amount, 0)

export const reselling = endpoints({
  'my_shop/index': forShopkeeper(({ office, user, siteUrl }) => {
    const { name, notice, picture } = shopOf(office, user)
    const sales = salesOf(office, user)
    const today = sales.filter(({ since }) => isWithin(since.paid, periods(office).today))
    return ok({
      dian_shop: {
        id: user.uid,
        shop_name: name,
        content: notice,
        img: absolute(siteUrl, picture),
        total_order_num: sales.length,
        total_order_price: yuan(earnings(sales, user)),
        fans_num: new Set(sales.map(({ uid }) => uid)).size,
      },
      totalNum: today.length,
      salesMoney: yuan(turnover(today)),
      totalMoney: yuan(earnings(today, user)),
    })
  }),

  'my_shop/updateShop': forShopkeeper(({ office, user, fields, siteUrl }) => {
    const { shop_name = '', content = '', img = '' } = fields
    if (!shop_name.trim()) return refuse('小铺名称不能为空')
    const known = shopOf(office, user).picture
    const picture = img.replace(siteUrl, '')
    smallShops(office).shops[user.uid] = {
      name: shop_name.slice(0, 30),
      notice: content.slice(0, 100),
      picture: picture.startsWith(uploadAddress('')) ? picture : known,
    }
    return ok('', '保存成功')
  }),

  'my_shop/shopAddGoods': forShopkeeper((call) => {
    const { office, user, fields } = call
    const goods = findMallGoods(office, letterOf(fields.type), fields.goods_id)
    const markup = markupIn(call)
    if (!goods) return refuse('商品已下架')
    if (markup === undefined) return refuse('加价比例不符合要求')
    const shop = smallShops(office)
    const known = entryOf(office, user, goods)
    if (known) Object.assign(known, { markup, isOnSale: true })
    else {
      const what = { letter: goods.letter, goodsId: goods.id, markup, isOnSale: true }
      shop.goods.push({ id: ++shop.lastId, uid: user.uid, ...what, time: office.seconds() })
    }
    return ok('', '上架成功')
  }),

  'my_shop/shopEditGoods': forShopkeeper((call) => {
    const entry = namedEntry(call)
    const markup = markupIn(call)
    if (!entry || markup === undefined) return refuse('加价比例不符合要求')
    entry.markup = markup
    return ok('', '保存成功')
  }),

  'my_shop/shopGoodsStatus': forShopkeeper((call) => {
    const entry = namedEntry(call)
    if (!entry) return refuse('商品不在小店中')
    entry.isOnSale = call.fields.status === '1'
    return ok('', entry.isOnSale ? '上架成功' : '下架成功')
  }),

  'my_shop/shopGoodsDelete': forShopkeeper((call) => {
    const entry = namedEntry(call)
    if (!entry) return refuse('商品不在小店中')
    const shop = smallShops(call.office)
    shop.goods = shop.goods.filter((one) => one !== entry)
    return ok('', '下架成功')
  }),

  'my_shop/shopGoodsList': forShopkeeper((call) =>
    page(listed(call, call.fields.status !== '2'), call.fields, 10, record(call)),
  ),

  'my_shop/shopGoodsNum': forShopkeeper((call) =>
    ok({ topFrame: listed(call, true).length, downFrame: listed(call, false).length }),
  ),
})
