/*
 * Gathers what the details page shows: the offer, comments, related goods, the seller's pictures
 * and the text for sharing. When the offer's data arrives, `loadMore` records the visit and
 * fetches the text and the pictures, which then appear through the reactive `details`. A change of
 * the user's id fetches only the text again.
 */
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

/** All data of the details page. */
export function useGoodsDetails(card: GoodsCard) {
  // `loadMore` writes to `details`, which is declared further down, so it must not run before that
  // exists.
  const offer = useOffer(card, loadMore)
  const goodsFields = { goodsid: card.id, apitype: card.type }
  const comments = useResource<GoodsCommentList>('goods_details/getCommentList', goodsFields, { once: true })
  const related = useResource<GoodsRecord[]>('goods_details/getGoodslikes', goodsFields, { once: true })
  const details = reactive({
    offer,
    comments: computed(() => (comments.data?.comment?.length ? comments.data : undefined)),
    relatedGoods: computed(() => related.data ?? []),
    /** The seller's pictures for the details section. */
    detail: [] as string[],
    /** The text that the user copies to share the goods: Taobao's code, or a link. */
    taokoulingkey: '',
  })

  async function loadMore(goods: GoodsDetails) {
    pelDowriteFootprintsVux(card.id, goods.shop_type ?? '', card.supplierid, card.zs_duo_id)
    // Not awaited, so that the pictures don't wait for the code or link.
    void pelDogettaokeysVux(goods)
    details.detail = await detailPictures(goods)
  }

  async function detailPictures({ detail_img, images = [] }: GoodsDetails): Promise<string[]> {
    // JD's pictures need a request of their own. For other platforms they come with the goods.
    const own =
      card.type === 'jd' ? await askQuietly<string[]>('goods_details/goodsJdInfo', { goodsid: card.id }) : detail_img
    // Without pictures from the seller, the section shows the gallery's images.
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
    // Without a reply the text becomes empty, so a previous user's code doesn't stay.
    details.taokoulingkey = code ? framed(code.taokouling, code) : ''
  }

  // The code and the link contain the user who earns. So load them again after a login.
  watch(
    () => offer.uid,
    () => offer.resource.data && pelDogettaokeysVux(offer.goods),
  )

  return details
}
