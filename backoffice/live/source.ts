/*
 * Confirms that goods were really offered in the broadcast or short video a call names, and gives
 * the mall the source to record with the sale.
 */
import { declareLiveSales } from '../mall/live-sales.ts'
import { findLive } from './lives.ts'
import { videos } from './videos.ts'

declareLiveSales((office, { anchor, record, video }, goodsId) => {
  const live = findLive(office, record)
  const origin = record ? live : videos(office).posts.find(({ id }) => String(id) === video)
  const sold = [...(origin?.goods ?? []), ...(live?.former ?? [])]
  if (!anchor || origin?.anchor !== anchor || !sold.includes(goodsId)) return undefined
  return { anchor, record: record ?? '', video: record ? '' : video! }
})
