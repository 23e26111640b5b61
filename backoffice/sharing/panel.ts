/*
 * Answers a request by trying two sources in turn, the mall's goods and then the catalogue, and
 * builds the texts, pictures and code frame from whichever has the goods.
 */
import { endpoints, forUser, ok } from '../endpoints.ts'
import { goodsNamed } from '../goods/catalogue.ts'
import { card, notFound } from '../goods/records.ts'
import { codeFrame, noFrame, sharePictures, shareTexts } from '../goods/share.ts'
import { mallMaterial, sharedMallGoods } from '../wares/sharing.ts'

/** The contents of the share panel for goods of the platforms, the mall and local shops. */
export const sharePanel = endpoints({
  'goods_share/index': forUser((call) => {
    // Goods found here end the request, so `goodsNamed` only runs for fields that name no mall
    // goods.
    const ownGoods = sharedMallGoods(call.office, call.fields.type, call.fields.goodsid)
    if (ownGoods) return ok(mallMaterial(call, ownGoods))
    const goods = goodsNamed(call.fields)
    if (!goods) return notFound()
    return ok({
      goods: card(call, goods),
      link: { title: goods.title },
      text: shareTexts(call, goods),
      ...(goods.type === 'tb' ? codeFrame(call) : noFrame),
      ...sharePictures(call, goods),
    })
  }),
})
