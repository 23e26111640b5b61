import { reactive } from 'vue'
import { engine, on } from '@/engine/page'
import { askQuietly, isOn, pelDoisNullVux, setting, uid, useResource, type GoodsRecord } from '@/core'
import { pauseVideo, useOnce } from '@/kit'
import { pelDosetFavoriteVux } from '../favorites'
import * as actions from './buying'
import { complete, fromCard, type GoodsCard, type GoodsDetails } from './record'

interface Reply {
  goods: GoodsDetails
  like?: GoodsRecord[]
}

/** A page has added goods to the favourites (1) or removed them (0). */
export interface FavoriteChange {
  value: 0 | 1
  goodsId?: string
}

function mayShare(): boolean {
  const { profit, androidProfit } = setting().share ?? {}
  return String(engine.device.facts.systemType === 'ios' ? profit : androidProfit) !== '0'
}

/**
 * The goods of a page, with what the user earns and the actions to buy and to share them. The data comes from the
 * tapped card first, and from the server later. The details page and the comments page each have their own.
 */
export function useOffer(card: GoodsCard, onLoaded: (goods: GoodsDetails) => unknown = () => undefined) {
  const { busy, once } = useOnce<'buy' | 'share'>()
  const { id: goodsid, type: apitype, supplierid = '' } = card
  const goodsFields = { goodsid, apitype, supplierid }
  const { search_id: searchId = '', goods_sign: goodsSign = '', zs_duo_id = '' } = card

  const resource = useResource<Reply, Partial<Reply>>(
    'goods_details',
    { ...goodsFields, searchId, goodsSign, zs_duo_id },
    {
      once: true,
      read: ({ code, data }) => (code === 1 && data?.goods ? { ...data, goods: data.goods } : undefined),
      onData: showReply,
    },
  )

  const offer = reactive({
    card,
    goods: fromCard(card),
    resource,
    commission: card.commission ?? 0,
    /** The commission at the next member level, and the name of that level. */
    commission_sub: card.commission_sub ?? [],
    likeGoods: [] as GoodsRecord[],
    isFavorite: false,
    canShare: mayShare(),
    uid: uid(),
    /** The platform compares prices: the user's own order may earn no commission. */
    isCompared: false,
    /** The warning about that is on show. */
    isWarned: false,
    /** The action that is under way. Further taps are ignored until it is done. */
    busy,

    toggleFavorite,
    share: () => run('share'),
    buy(isSure = false) {
      if (offer.isCompared && !isSure) offer.isWarned = true
      else void run('buy')
    },
  })

  function showReply({ goods, like = [] }: Reply) {
    offer.goods = complete(offer.goods, goods)
    offer.likeGoods = like
    offer.isCompared = offer.isWarned = !pelDoisNullVux(goods.is_bijia)
    if (isOn(goods.isFavorite)) offer.isFavorite = true
    // The commission that the list has shown stays.
    if (pelDoisNullVux(offer.commission)) offer.commission = goods.commission ?? 0
    if (pelDoisNullVux(offer.commission_sub)) offer.commission_sub = goods.commission_sub ?? []
    onLoaded(offer.goods)
  }

  /** Loads the commission again after a login or a rise to another member level, as it may differ. */
  async function refreshEarnings() {
    offer.uid = uid()
    const { goods, like } = (await askQuietly<Reply>('goods_details', goodsFields)) ?? {}
    if (!goods) return
    offer.commission = goods.commission ?? 0
    offer.commission_sub = goods.commission_sub ?? []
    if (like) offer.likeGoods = like
  }

  const run = (action: 'buy' | 'share') =>
    once(action, () => {
      offer.isWarned = false
      pauseVideo()
      return actions[action](offer)
    })

  async function toggleFavorite() {
    const { id: goodsId, supplierid, zs_duo_id } = card
    const type = offer.goods.shop_type ?? ''
    const shown = { goodsId, type, supplierid, zs_duo_id, isFavorite: Number(offer.isFavorite) }
    await pelDosetFavoriteVux(shown)
  }

  on('loginSuccessEvent', refreshEarnings)
  on('upgradeSuccessful', refreshEarnings)
  on('favoriteChange', ({ value, goodsId = String(card.id) }) => {
    if (goodsId === String(card.id)) offer.isFavorite = value === 1
  })

  return offer
}

export type Offer = ReturnType<typeof useOffer>
