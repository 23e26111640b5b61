import { reactive } from 'vue'
import { engine, on } from '@/engine/page'
import { askQuietly, isOn, pelDoisNullVux, setting, uid, useResource, type GoodsRecord } from '@/core'
import { pauseVideo, useOnce } from '@/kit'
import { pelDosetFavoriteVux } from '../favorites'
import * as ways from './buying'
import { complete, fromCard, type GoodsCard, type GoodsDetails } from './record'

interface Reply {
  goods: GoodsDetails
  like?: GoodsRecord[]
}

/** A page of these or other goods changed whether they are a favourite. */
export interface FavoriteChange {
  value: 0 | 1
  goodsId?: string
}

function mayShare(): boolean {
  const { profit, androidProfit } = setting().share ?? {}
  return String(engine.device.facts.systemType === 'ios' ? profit : androidProfit) !== '0'
}

/**
 * Goods as a page offers them: first what their card tells, then what the server adds, with what the user earns and the
 * ways to buy and to share them. The details and the comments each have one.
 */
export function useOffer(card: GoodsCard, onKnown: (goods: GoodsDetails) => unknown = () => undefined) {
  const { busy, once } = useOnce<'buy' | 'share'>()
  const { id: goodsid, type: apitype, supplierid = '' } = card
  const named = { goodsid, apitype, supplierid }
  const { search_id: searchId = '', goods_sign: goodsSign = '', zs_duo_id = '' } = card

  const known = useResource<Reply, Partial<Reply>>(
    'goods_details',
    { ...named, searchId, goodsSign, zs_duo_id },
    {
      once: true,
      read: ({ code, data }) => (code === 1 && data?.goods ? { ...data, goods: data.goods } : undefined),
      onLook: take,
    },
  )

  const offer = reactive({
    card,
    goods: fromCard(card),
    known,
    commission: card.commission ?? 0,
    /** What the user would earn a level higher, and the name of that level. */
    commission_sub: card.commission_sub ?? [],
    likeGoods: [] as GoodsRecord[],
    isFavorite: false,
    canShare: mayShare(),
    uid: uid(),
    /** The platform compares prices: an own order may earn nothing. */
    isCompared: false,
    /** The user is being told so. */
    isWarned: false,
    /** Where the user is on the way to; further taps wait until that is settled. */
    busy,

    toggleFavorite,
    share: () => go('share'),
    buy(isSure = false) {
      if (offer.isCompared && !isSure) offer.isWarned = true
      else void go('buy')
    },
  })

  function take({ goods, like = [] }: Reply) {
    offer.goods = complete(offer.goods, goods)
    offer.likeGoods = like
    offer.isCompared = offer.isWarned = !pelDoisNullVux(goods.is_bijia)
    if (isOn(goods.isFavorite)) offer.isFavorite = true
    // What the list promised stays.
    if (pelDoisNullVux(offer.commission)) offer.commission = goods.commission ?? 0
    if (pelDoisNullVux(offer.commission_sub)) offer.commission_sub = goods.commission_sub ?? []
    onKnown(offer.goods)
  }

  /** Another user, or another level, earns something else. */
  async function refreshEarnings() {
    offer.uid = uid()
    const { goods, like } = (await askQuietly<Reply>('goods_details', named)) ?? {}
    if (!goods) return
    offer.commission = goods.commission ?? 0
    offer.commission_sub = goods.commission_sub ?? []
    if (like) offer.likeGoods = like
  }

  const go = (way: 'buy' | 'share') =>
    once(way, () => {
      offer.isWarned = false
      pauseVideo()
      return ways[way](offer)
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
