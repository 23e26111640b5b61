import { reactive, watch } from 'vue'
import { engine } from '@/engine/page'
import { askQuietly, framed, pelDoisNullVux, pelDowriteFootprintsVux, type CodeFrame, type GoodsRecord } from '@/core'
import type { GoodsCommentList } from './comments'
import type { GoodsCard, GoodsDetails } from './record'
import { useOffer } from './useOffer'

type TaobaoCode = CodeFrame & { taokouling: string }

/** Everything that the details show of goods. */
export function useGoodsDetails(card: GoodsCard) {
  const offer = useOffer(card)
  const details = reactive({
    offer,
    comments: undefined as GoodsCommentList | undefined,
    relatedGoods: [] as GoodsRecord[],
    /** The seller's own pictures. */
    detail: [] as string[],
    /** What the user copies to pass the goods on: the code of Taobao, or a link. */
    taokoulingkey: '',
  })

  async function load() {
    const named = { goodsid: card.id, apitype: card.type }
    void askQuietly<GoodsCommentList>('goods_details/getCommentList', named).then((list) => {
      if (list?.comment?.length) details.comments = list
    })
    void askQuietly<GoodsRecord[]>('goods_details/getGoodslikes', named).then(
      (list) => (details.relatedGoods = list ?? []),
    )

    const goods = await offer.load()
    if (!goods) return
    pelDowriteFootprintsVux(card.id, goods.shop_type ?? '', card.supplierid, card.zs_duo_id)
    void pelDogettaokeysVux(goods)
    details.detail = await detailPictures(goods)
  }

  async function detailPictures({ detail_img, images = [] }: GoodsDetails): Promise<string[]> {
    const own =
      card.type === 'jd' ? await askQuietly<string[]>('goods_details/goodsJdInfo', { goodsid: card.id }) : detail_img
    const pictures = pelDoisNullVux(own) ? images : own!
    return pictures.map((picture) => (typeof picture === 'string' ? picture : picture.path))
  }

  async function pelDogettaokeysVux({ goods_id = card.id, title, img }: GoodsDetails) {
    if (card.type !== 'tb') {
      const link = { id: goods_id, apitype: card.type, supplierid: card.supplierid }
      details.taokoulingkey = (await askQuietly<string>('friend_circle_new/downLink', link)) ?? ''
      return
    }
    const isios = Number(engine.device.facts.systemType === 'ios')
    const code = await askQuietly<TaobaoCode>('goods_details/getTaokouling', {
      title,
      goodsid: goods_id,
      img,
      isios,
    })
    details.taokoulingkey = code ? framed(code.taokouling, code) : ''
  }

  // Code and link tell who earns: those of a guest, nobody.
  watch(
    () => offer.uid,
    () => offer.stand === 'known' && pelDogettaokeysVux(offer.goods),
  )

  void load()
  return details
}
