import { catalogue, type Goods } from './catalogue.ts'
import { hash } from '../core/random.ts'
import { card, pictureAddress, type Reader } from './records.ts'
import { isIn } from './search.ts'

/** The categories of goods behind the tabs of the short-video channel, by the tab's number; none for all. */
const tabs: number[][] = [[], [1], [2], [3], [7], [6], [4], [5], [802], [801, 803], [10], [9], [11], [12]]

const withVideo = catalogue.filter(({ hasVideo }) => hasVideo)

export function videoGoods(tab: string | undefined): Goods[] {
  const categories = tabs[Number(tab || 0)] ?? []
  return categories.length ? withVideo.filter((goods) => categories.some((id) => isIn(goods, id))) : withVideo
}

export const videoAddress = ({ siteUrl }: Pick<Reader, 'siteUrl'>, { type, id }: Goods, ending = 'webm') =>
  `${siteUrl}pic/goods/video/${type}/${id}.${ending}`

/** Goods as the short-video player and its channel show them. */
export const videoCard = (reader: Reader, goods: Goods) => ({
  ...card(reader, goods),
  id: goods.id,
  video_title: `${goods.intro.split('！')[0]}，${goods.kind.name}真的可以`,
  first_frame: videoAddress(reader, goods, 'webp'),
  images: pictureAddress(reader, goods.pictures[1]),
  video: videoAddress(reader, goods),
  dy_video_url: videoAddress(reader, goods),
  like_count: Math.round(goods.volume / 3) + (hash(`likes ${goods.id}`) % 500),
  commission_rate: Math.round(goods.rate * 1000) / 10,
})
