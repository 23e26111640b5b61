import { yuan } from '../money.ts'
import { finalPrice, goodsOn, type Goods } from './catalogue.ts'
import { card, pictureAddress, type Reader } from './records.ts'
import { videoAddress } from './videos.ts'

/** Goods with a video and a coupon. */
export const goodsWithMaterial = goodsOn('tb').filter(({ hasVideo, coupon }) => hasVideo && coupon)

const text = (content: string) => ({ type: 1, content })

/** The operator's messages about goods, in the form of a chat. */
function liveMaterial(reader: Reader, goods: Goods) {
  const [first, ...more] = goods.pictures.map((picture) => ({ type: 2, content: pictureAddress(reader, picture) }))
  const [boasts, uses] = goods.intro.split('！')
  return [
    text(`今天的好货是<b>${goods.shortTitle}</b>`),
    first,
    text(`${boasts}！`),
    { type: 3, content: '', url_content: videoAddress(reader, goods) },
    text(`原价${yuan(goods.price)}元，领${yuan(goods.coupon)}元券，到手<b>${yuan(finalPrice(goods))}元</b>`),
    ...more,
    text(uses),
  ]
}

export const materialCard = (reader: Reader, goods: Goods) => ({
  ...card(reader, goods),
  liveMaterial: liveMaterial(reader, goods),
})
