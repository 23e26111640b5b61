import { computed, reactive, watch } from 'vue'
import { engine } from '@/engine/page'
import {
  askQuietly,
  framed,
  pelDoisNullVux,
  pelDowriteFootprintsVux,
  useResource,
  type CodeFrame,
  type GoodsRecord,
} from '@/core'
import type { GoodsCommentList } from './comments'
import type { GoodsCard, GoodsDetails } from './record'
import { useOffer } from './useOffer'

type TaobaoCode = CodeFrame & { taokouling: string }

/** Everything that the details show of goods. */
export function useGoodsDetails(card: GoodsCard) {
  const offer = useOffer(card, follow)
  const named = { goodsid: card.id, apitype: card.type }
  const comments = useResource<GoodsCommentList>('goods_details/getCommentList', named, { once: true })
  const related = useResource<GoodsRecord[]>('goods_details/getGoodslikes', named, { once: true })
  const details = reactive({
    offer,
    comments: computed(() => (comments.data?.comment?.length ? comments.data : undefined)),
    relatedGoods: computed(() => related.data ?? []),
    /** The seller's own pictures. */
    detail: [] as string[],
    /** What the user copies to pass the goods on: the code of Taobao, or a link. */
    taokoulingkey: '',
  })

  async function follow(goods: GoodsDetails) {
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
    () => offer.known.data && pelDogettaokeysVux(offer.goods),
  )

  return details
}
