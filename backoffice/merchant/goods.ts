import { day, isDue } from '../core/calendar.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { wayTo, type Branch } from '../goods/branches.ts'
import { page } from '../core/paging.ts'
import { chosenDays, isWithin } from '../core/periods.ts'
import { pictureAddress } from '../goods/records.ts'
import { bestCoupon } from '../wares/coupon-book.ts'
import type { MallGoods } from '../wares/goods.ts'
import { postageTemplates } from '../wares/postage.ts'
import { allGoodsIn, asOpened, keepWare, waresOf } from '../wares/shelves.ts'
import { restock, soldOf, stockOfAll } from '../wares/stock.ts'
import { changesIn, formOf, isOn, stands, treeFor, type Form, type Terms, type Ware } from '../wares/wares.ts'
import { price, yuan } from '../money.ts'
import { anchorShare } from '../trade/place.ts'
import { asTimePasses, type Office } from '../office.ts'
import { own } from '../own.ts'
import { filledIn, picturesText } from './goods-form.ts'
import { forShop, ownShop, type OwnShop } from './own-shop.ts'
import { isBetween } from './ranges.ts'

/** How long a review takes, in seconds. */
const reviewTime = 120

/** The main picture and two others. */
const fewestPictures = 3

/** Whether the merchant has set a last day for the sale, and that day is over. */
const isOver = (office: Office, { filledIn: { stop_time } }: Pick<Ware, 'filledIn'>) =>
  Number(stop_time) > 0 && Number(stop_time) + day <= office.seconds()

/** Ends reviews that are due, and takes goods off the shelf after the last day of their sale. */
asTimePasses((office) => {
  for (const ware of waresOf(office)) {
    const hasEnoughPictures = ware.pictures.length >= fewestPictures
    if (isDue(office, ware.due)) {
      const verdict = hasEnoughPictures
        ? { stand: stands.onSale, reason: '' }
        : { stand: stands.refused, reason: '商品轮播图片最少两张' }
      keepWare(office, { ...ware, ...verdict, due: undefined })
    } else if (ware.stand === stands.onSale && isOver(office, ware)) keepWare(office, { ...ware, stand: stands.off })
  }
})

const termsOf = ({ rules }: OwnShop): Terms => ({
  rate: rules.goods_lv,
  isFixed: rules.fixed_commission === 1,
  balance: rules.bai,
  points: rules.jifen,
})

/** The merchant's record of some goods. Goods that the merchant has never changed have none yet, and get a new one. */
function wareOf(office: Office, { store }: OwnShop, { letter, id, pictures }: MallGoods): Ware {
  const known = waresOf(office).find((ware) => ware.letter === letter && ware.id === id)
  const stand = { stand: stands.onSale, isSubmitted: true, reason: '', time: 0 }
  return known ?? { letter, id, storeId: store.id, pictures, filledIn: {}, ...stand }
}

/** The form of goods as they were when the shop opened. In the mall, anchors get the usual share of the price. */
function openingForm(goods: MallGoods, terms: Terms): Form {
  const forAnchors = { is_live_broadcast: '1', promotion: price(anchorShare(goods, goods.price)) }
  return { ...formOf(goods, terms), ...(goods.letter === 'Z' && forAnchors) }
}

/** The whole form of some goods: what the merchant has changed, and the rest as it was when the shop opened. */
function formFor({ filledIn, ...goods }: Ware, terms: Terms): Form {
  const first = asOpened(goods)
  return { ...(first && openingForm(first, terms)), ...filledIn }
}

/**
 * The terms on which goods are sold now. If the operator has changed the commission rate, the new rate counts only after the
 * merchant has saved the goods.
 */
const currentTerms = (shop: OwnShop): Terms => ({ ...termsOf(shop), rate: 0, isFixed: false })

const goodsById = ({ office }: UserCall, { store }: OwnShop, id: string | undefined) =>
  allGoodsIn(office, store).find((goods) => goods.id === id)

function row(call: UserCall, shop: OwnShop, goods: MallGoods) {
  const ware = wareOf(call.office, shop, goods)
  const form = formFor(ware, currentTerms(shop))
  return {
    id: goods.id,
    title: goods.title,
    img: pictureAddress(call, goods.pictures[0]),
    price: yuan(goods.listPrice),
    discount_price: yuan(goods.price),
    coupon: yuan(bestCoupon(call.office, shop.store, goods)?.off ?? 0),
    commission: Number(form.commission),
    stock: stockOfAll(call.office, goods),
    volume: soldOf(call.office, goods),
    status: ware.stand,
    is_submit_audit: ware.isSubmitted ? 1 : 0,
    review_reason: ware.reason,
    is_live_broadcast: isOn(form.is_live_broadcast) ? 1 : 0,
  }
}

type Row = ReturnType<typeof row>

/** How the list can be sorted, by the app's names. */
const comparisons: Record<string, (one: Row, other: Row) => number> = {
  volume_asc: (one, other) => one.volume - other.volume,
  volume_desc: (one, other) => other.volume - one.volume,
  stock_asc: (one, other) => one.stock - other.stock,
  stock_desc: (one, other) => other.stock - one.stock,
}

/** The merchant's goods. The latest come first, unless the call asks for another order. */
function listed(call: UserCall, shop: OwnShop): Row[] {
  const { office, fields } = call
  const category = Number(fields.cid || 0)
  const hidesOff = fields.status === '1'
  const days = chosenDays(fields.customTime)
  const madeAt = (goods: MallGoods) => wareOf(office, shop, goods).time
  const rows = allGoodsIn(office, shop.store)
    .filter((goods) => !category || goods.categories.includes(category))
    .filter((goods) => isWithin(madeAt(goods), days))
    .sort((one, other) => madeAt(other) - madeAt(one))
    .map((goods) => row(call, shop, goods))
    .filter(
      ({ status, stock, discount_price }) =>
        (!hidesOff || status !== stands.off) &&
        isBetween(fields.stock, stock) &&
        isBetween(fields.price, discount_price),
    )
  const compare = own(comparisons, fields.sort)
  return compare ? rows.sort(compare) : rows
}

/** The content of the app's form for some goods. */
function record(call: UserCall, shop: OwnShop, goods: MallGoods) {
  const ware = wareOf(call.office, shop, goods)
  const form = formFor(ware, termsOf(shop))
  const [main, ...others] = ware.pictures
  return {
    ...form,
    id: goods.id,
    store_id: shop.store.id,
    img: pictureAddress(call, main),
    limage: '',
    image: picturesText(call, others),
    cate_name: wayTo(treeFor(goods.letter), Number(form.cid)).at(-1)?.name ?? '',
    postage_name: postageTemplates.find(({ id }) => String(id) === form.postage_id)?.title ?? '',
    stock: stockOfAll(call.office, goods),
    known_stock: stockOfAll(call.office, goods),
    status: ware.stand,
  }
}

const mostGoods = 100
const mostPieces = 999_999
const isFull = ({ office }: UserCall, { store }: OwnShop) => allGoodsIn(office, store).length >= mostGoods

const gone = '商品不存在'

/**
 * The goods that a call saves; `undefined` if they are new. If the reply got lost, the app sends new goods again: these are
 * found by their picture.
 */
function goodsToSave(call: UserCall, shop: OwnShop) {
  const { goods_id: id, 'list[img]': picture = '' } = call.fields
  const isTwin = ({ storeId, pictures: [{ upload }] }: Readonly<Ware>) =>
    storeId === shop.store.id && upload !== undefined && picture.endsWith(upload)
  return goodsById(call, shop, id || waresOf(call.office).find(isTwin)?.id)
}

/** Saves the form. Buyers see the goods again after a review. */
function save(call: UserCall, shop: OwnShop) {
  const { office, fields } = call
  const goods = goodsToSave(call, shop)
  if (fields.goods_id && !goods) return refuse(gone)
  if (!goods && isFull(call, shop)) return refuse('商品数量已达上限')
  if (goods && wareOf(office, shop, goods).due) return refuse('商品审核中,不可编辑')
  const filled = filledIn(call, shop, goods)
  if (typeof filled === 'string') return refuse(filled)
  const first = goods && asOpened(goods)

  const { id } = keepWare(office, {
    ...(goods && { id: goods.id }),
    letter: shop.letter,
    storeId: shop.store.id,
    pictures: filled.pictures,
    filledIn: first ? changesIn(filled.filledIn, openingForm(first, currentTerms(shop))) : filled.filledIn,
    stand: stands.inReview,
    isSubmitted: false,
    reason: '',
    due: undefined,
    time: office.seconds(),
  })
  const { 'list[stock]': stock = '0', 'list[known_stock]': knownStock } = fields
  // An unchanged number isn't saved: some pieces may have been sold while the merchant filled in the form.
  const pieces = Math.min(Math.max(Math.floor(Number(stock)) || 0, 0), mostPieces)
  if (stock !== knownStock) restock(office, goodsById(call, shop, id)!, pieces)
  return ok('', '保存成功')
}

/** The children of a category. With `types: 1` its siblings, and all categories from the top down to it. */
function level(tree: Branch[], { id, types }: Record<string, string>) {
  const entry = (pid: number) => (branch: Branch) => ({ id: branch.id, name: branch.name, pid })
  const way = wayTo(tree, Number(id))
  if (types !== '1') {
    const children = Number(id) ? (way.at(-1)?.child ?? []) : tree
    return children.length ? ok(children.map(entry(Number(id) || 0))) : refuse('没有下级分类', 0, [])
  }
  const parents = [0, ...way.map((branch) => branch.id)]
  const [above] = way.slice(-2, -1)
  return ok({
    childsData: (above?.child ?? tree).map(entry(above?.id ?? 0)),
    childs: way.map((branch, index) => entry(parents[index])(branch)),
  })
}

export const merchantGoods = endpoints({
  /** The categories of the merchant's goods. */
  'mall_goods/cateAll': forUser((call) => {
    const shop = ownShop(call, call.fields.type)
    const filled = new Set(shop && allGoodsIn(call.office, shop.store).flatMap(({ categories }) => categories))
    const tree = treeFor(shop?.letter ?? 'Z').filter(({ id }) => filled.has(id))
    return ok(tree.map(({ id, name }) => ({ id, name })))
  }),

  'mall_merchant_goods/index': forShop((call, shop) => page(listed(call, shop), call.fields, 20, (one) => one)),

  'mall_merchant_goods/goodsLimit': forShop((call, shop) =>
    isFull(call, shop) ? refuse('商品数量已达上限') : ok(mostGoods),
  ),

  /** Reads the form of some goods, or saves it if `type` is 1. */
  'mall_merchant_goods/edit': forShop((call, shop) => {
    if (call.fields.type === '1') return save(call, shop)
    const goods = goodsById(call, shop, call.fields.goods_id)
    return goods ? ok(record(call, shop, goods)) : refuse(gone)
  }),

  'mall_merchant_goods/submitAudit': forShop((call, shop) => {
    const { office, fields } = call
    const goods = goodsById(call, shop, fields.id)
    const ware = goods && wareOf(office, shop, goods)
    if (!ware) return refuse(gone)
    if (!ware.isSubmitted) keepWare(office, { ...ware, isSubmitted: true, due: office.seconds() + reviewTime })
    return ok('', '提交成功')
  }),

  /** Puts goods on the shelf or takes them off. Goods that haven't passed their review can't be moved. */
  'mall_merchant_goods/status': forShop((call, shop) => {
    const { office, user, fields } = call
    const goods = goodsById(call, shop, fields.goods_id)
    const ware = goods && wareOf(office, shop, goods)
    const [from, to] = fields.status === '1' ? [stands.off, stands.onSale] : [stands.onSale, stands.off]
    if (!ware) return refuse(gone)
    if (to === stands.onSale && !user.merchant?.maySell) return refuse('上架操作被禁止')
    if (ware.stand === to) return ok('', '操作成功')
    if (ware.stand !== from) return refuse('商品状态已更新，请刷新后重试')
    // If the last day of the sale is over, it would take the goods off the shelf again at once.
    const filledIn = isOver(office, ware) ? { ...ware.filledIn, stop_time: '0' } : ware.filledIn
    keepWare(office, { ...ware, filledIn, stand: to })
    return ok('', '操作成功')
  }),

  'mall_merchant_goods/getPostageTemplate': forUser(() => ok(postageTemplates.map(({ id, title }) => ({ id, title })))),

  'mall_merchant_goods/getchilds': ({ fields }) => level(treeFor(fields.type === 'o2o' ? 'O' : 'Z'), fields),
  /** The categories of local shops. */
  'mall_merchant_order/getchilds': ({ fields }) => level(treeFor('O'), fields),
})
