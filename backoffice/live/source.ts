import { sellsLive } from '../mall/live-sales.ts'
import { findLive } from './lives.ts'
import { videos } from './videos.ts'

sellsLive((office, { anchor, record, video }, goodsId) => {
  const place = record ? findLive(office, record) : videos(office).posts.find(({ id }) => String(id) === video)
  if (!anchor || place?.anchor !== anchor || !place.goods.includes(goodsId)) return undefined
  return { anchor, record: record ?? '', video: record ? '' : video! }
})
