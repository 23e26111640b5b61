import type { Office } from '../office.ts'
import type { Live as Source } from '../trade/state.ts'
import { findLive } from './lives.ts'
import { videos } from './videos.ts'

/**
 * The live room or video in which a buyer has found some goods, as their phone says. An anchor earns by it only when the
 * goods are really sold there: otherwise anybody could name anyone.
 */
export function soldIn(
  office: Office,
  { anchor, record, video }: Partial<Source>,
  goodsId: string,
): Source | undefined {
  const place = record ? findLive(office, record) : videos(office).posts.find(({ id }) => String(id) === video)
  if (!anchor || place?.anchor !== anchor || !place.goods.includes(goodsId)) return undefined
  return { anchor, record: record ?? '', video: record ? '' : video! }
}
