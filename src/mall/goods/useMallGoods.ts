import { reactive } from 'vue'
import { H } from '@/engine/page'
import {
  choose,
  confirm,
  isOn,
  requireSmallShop,
  openPage,
  pelDoisLoginOpenVux,
  pelDowriteFootprintsVux,
  send,
  useResource,
  userNews,
  whenOld,
  type Value,
} from '@/core'
import { pelDosetFavoriteVux } from '@/goods'
import { secondTap, toast, useOnce } from '@/kit'
import type { StoreRecord } from '../stores/record'
import { contextOf, type MallGoods, type MallGoodsCard } from './record'
import type { Purpose, Seller } from './sellers'

interface Reply {
  goods?: MallGoods
  link?: StoreRecord
  /** 1: the user sells these goods in their small shop. */
  isMyShop?: Value
}

/** The state of a goods page: the goods, the chosen variant, and the user's actions. */
export function useMallGoods(card: MallGoodsCard, seller: Seller) {
  const { busy, once } = useOnce<'buy' | 'cart' | 'shop'>(secondTap)
  const { type } = seller
  const context = type === 'mall' ? contextOf(card) : {}

  const details = useResource<Reply>(
    seller.details,
    { [seller.idField]: card.id },
    {
      start: 'call',
      once: true,
      canVanish: true,
      read: ({ code, data }) => (code === 1 && isOn(data?.goods?.status) ? data : undefined),
      onData: show,
    },
  )

  const page = reactive({
    seller,
    details,
    goods: { ...card } as MallGoods,
    store: {} as StoreRecord,
    isMyShop: false,
    /** The chosen value of each group. Empty until the user has chosen. */
    choice: [] as string[],
    busy,

    load: () => (loading = details.load()),
    chooseVariant,
    toggleFavorite,
    take: (purpose: 'buy' | 'cart') => once(purpose, () => take(purpose)),
    toggleMyShop: () => once('shop', toggleMyShop),
  })

  function show({ goods, link, isMyShop }: Reply) {
    Object.assign(page, { goods, store: link ?? {}, isMyShop: isOn(isMyShop), choice: [] })
    pelDowriteFootprintsVux(card.id, seller.letter)
  }

  /** Whether the user can do this with the goods. If not, a toast says why. */
  function requireOffer(purpose: Purpose): boolean {
    const refusal = seller.objection(page.goods, purpose)
    if (refusal) H.toast(refusal)
    return !refusal
  }

  async function take(purpose: 'buy' | 'cart') {
    await loading
    if (!details.data || !(await pelDoisLoginOpenVux()) || !requireOffer(purpose)) return
    if (page.goods.attr?.length) return void chooseVariant()

    const { discount_price: price } = page.goods
    if (purpose === 'buy')
      return openPage(seller.settlement, { type: 'details', id: card.id, attr: [], num: 1, price, ...context })
    const { aid: anchor_id, sessionId: recordId, videoId } = contextOf(context)
    const line = { goodsid: card.id, attr: '', price, number: 1, type }
    const added = await send('o2o_details/addShopCart', { ...line, anchor_id, recordId, videoId }, 'GET')
    if (added) toast.success('添加成功')
  }

  /** Opens the popup for variants. It buys and adds to the cart itself, and answers with the latest choice. */
  async function chooseVariant() {
    if (!requireOffer('choose')) return
    const goods = { content: page.goods, type, apiType: 2 as const, goodsAttr: page.choice, ...context }
    const choice = await choose('mall/mall-goods-attr', goods, { name: 'attrAlert' })
    if (!choice) return
    // The stock isn't taken over: if this variant is sold out, the user can still choose another.
    const { attr, price, commission, commission_sub } = choice
    const [, level = ''] = page.goods.commission_sub ?? []
    page.choice = attr
    Object.assign(page.goods, { discount_price: price, commission, commission_sub: [commission_sub, level] })
  }

  async function toggleFavorite() {
    const shown = { goodsId: card.id, type: seller.letter, isFavorite: page.goods.isFavorite }
    const state = await pelDosetFavoriteVux(shown)
    if (state !== undefined) page.goods.isFavorite = state
  }

  async function toggleMyShop() {
    if (!requireSmallShop()) return
    if (!page.isMyShop) {
      const goods = { ...page.goods, type }
      if (!(await choose('my-store/add-mystore-frame', goods, { name: 'add-mystore' }))) return
      await page.load()
      return H.toast('上架商品成功')
    }

    const content = '确认下架该商品吗?<br><small>下架后顾客将无法查看和购买该商品</small>'
    if (!(await confirm({ content }))) return
    const goods = { goods_id: card.id, type }
    if (!(await send('my_shop/shopGoodsDelete', goods, 'GET'))) return
    page.isMyShop = false
    H.toast('下架商品成功')
  }

  let loading = details.load()
  // Another user may see another price, and may not be allowed to buy the goods. If the server refuses an order, the price may
  // have changed.
  whenOld(page.load, [...userNews, 'purchaseRefused'])
  return page
}

export type MallGoodsPage = ReturnType<typeof useMallGoods>
