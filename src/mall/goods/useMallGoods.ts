import { reactive } from 'vue'
import { H, on } from '@/engine/page'
import {
  choose,
  confirm,
  isOn,
  maySellOn,
  openPage,
  pelDoajaxRequestVux,
  pelDoisNullVux,
  pelDowriteFootprintsVux,
  send,
  uid,
  type Value,
} from '@/core'
import { pelDosetFavoriteVux } from '@/goods'
import { toast, useOnce, type PageStand } from '@/kit'
import type { StoreRecord } from '../stores/record'
import { contextOf, type MallGoods, type MallGoodsCard, type VariantChoice } from './record'

interface Reply {
  goods?: MallGoods
  link?: StoreRecord
  /** 1: the user sells these goods in a shop of their own. */
  isMyShop?: Value
}

type Purpose = 'buy' | 'cart'

const levelRefusals: Record<Purpose, string> = { buy: '升级等级才可购买', cart: '升级等级才可添加购物车' }

/** Why the user can't have these goods; nothing when they can. */
export function objection(goods: MallGoods, purpose: Purpose): string | undefined {
  if (Number(goods.stock) < 1) return '没有库存'
  // Goods that raise the member level are there for everybody.
  if (goods.buy_upgrade !== undefined && goods.buy_upgrade !== null) return
  if (isOn(goods.purchaseLimitation) && Number(goods.buyTime) < 1) return '购物次数已用完'
  if (isOn(goods.xianzhi) && pelDoisNullVux(goods.quanxian)) return levelRefusals[purpose]
}

/** Goods of the self-run mall on their page: what is known of them, what the user chose, and what they can do. */
export function useMallGoods(card: MallGoodsCard) {
  const { busy, once } = useOnce<Purpose | 'shop'>()
  const context = contextOf(card)

  const page = reactive({
    goods: { ...card } as MallGoods,
    store: {} as StoreRecord,
    stand: 'loading' as PageStand,
    isMyShop: false,
    /** The chosen variant, one value for each group; empty where none is chosen. */
    choice: [] as string[],
    busy,

    load,
    chooseVariant,
    toggleFavorite,
    take: (purpose: Purpose) => once(purpose, () => take(purpose)),
    toggleMyShop: () => once('shop', toggleMyShop),
  })

  let loading: Promise<void>

  function load() {
    loading = fetchGoods()
    return loading
  }

  async function fetchGoods() {
    const reply = await pelDoajaxRequestVux<Reply>('mall_goods_details', 'GET', { uid: uid(), goods_id: card.id })
    // What is on the screen stays there.
    if (!reply) return void (page.stand === 'loading' && (page.stand = 'silent'))
    const { goods, link, isMyShop } = (reply.code === 1 && reply.data) || {}
    page.stand = isOn(goods?.status) ? 'known' : 'missing'
    if (!goods) return
    Object.assign(page, { goods, store: link ?? {}, isMyShop: isOn(isMyShop), choice: [] })
    pelDowriteFootprintsVux(card.id, 'Z')
  }

  async function take(purpose: Purpose) {
    await loading
    if (page.stand !== 'known') return
    const refusal = objection(page.goods, purpose)
    if (refusal) return H.toast(refusal)
    if (page.goods.attr?.length) return void chooseVariant()

    const { discount_price: price } = page.goods
    if (purpose === 'buy')
      return openPage('mall/pay-mall', { type: 'details', id: card.id, attr: [], num: 1, price, ...context })
    const { aid: anchor_id, sessionId: recordId, videoId } = context
    const line = { uid: uid(), goodsid: card.id, attr: '', price, number: 1, type: 'mall' }
    const added = await send('o2o_details/addShopCart', { ...line, anchor_id, recordId, videoId }, 'GET')
    if (added) toast.success('添加成功')
  }

  /** The picker buys and fills the cart itself; it tells what was chosen last. */
  async function chooseVariant() {
    const goods = { content: page.goods, type: 'mall', apiType: 2, goodsAttr: page.choice, ...context }
    const choice = await choose<VariantChoice>('mall/mall-goods-attr', goods, { name: 'attrAlert', isPopup: true })
    if (!choice) return
    const { attr, price, stock, commission, commission_sub } = choice
    const [, level = ''] = page.goods.commission_sub ?? []
    page.choice = attr
    Object.assign(page.goods, { discount_price: price, stock, commission, commission_sub: [commission_sub, level] })
  }

  async function toggleFavorite() {
    const shown = { goodsId: card.id, type: 'Z', isFavorite: page.goods.isFavorite }
    const state = await pelDosetFavoriteVux(shown)
    if (state !== undefined) page.goods.isFavorite = state
  }

  async function toggleMyShop() {
    if (!maySellOn()) return
    if (!page.isMyShop)
      return openPage(
        'my-store/add-mystore-frame',
        { ...page.goods, type: 'mall' },
        { name: 'add-mystore', isPopup: true, reload: true },
      )

    const content = '确认下架该商品吗?<br><small>下架后顾客将无法查看和购买该商品</small>'
    if (!(await confirm({ content }))) return
    const goods = { uid: uid(), goods_id: card.id, type: 'mall' }
    if (!(await send('my_shop/shopGoodsDelete', goods, 'GET'))) return
    page.isMyShop = false
    H.toast('下架商品成功')
  }

  on('isMyShopSuccess', async () => {
    await load()
    H.toast('上架商品成功')
  })

  void load()
  return page
}

export type MallGoodsPage = ReturnType<typeof useMallGoods>
