import { H, type Plain } from '@/engine/page'
import { pelDogologinVux, sendQuietly, uid, type Value } from '@/core'

interface Anchor {
  aid: Value
  /** 1: the user follows them. */
  isatt?: Value
}

/** The buttons ignore taps for this many milliseconds after the answer, as these are accidental second taps. */
export const followPause = 500

/**
 * Follows an anchor, or stops following them. A toast tells the user, and an event tells the pages that show the
 * anchor. Gives the new `isatt`, or `undefined` if it didn't change. `from` tells the server where the user has tapped.
 */
export async function toggleFollowing({ aid, isatt }: Anchor, from: Plain = {}): Promise<0 | 1 | undefined> {
  if (!uid()) return void pelDogologinVux()
  const isNew = Number(isatt) !== 1
  const fields = { aid, fansid: uid(), type: isNew ? 'Attention' : 'cancel', ...from }
  const reply = await sendQuietly('anchor_user/anchorEdit', fields)
  const [done, failed] = isNew ? ['关注成功', '关注失败'] : ['取关成功', '取关失败']
  H.sendEvent('focusOnOperation')
  if (reply?.code !== 1) return void H.toast(failed)
  H.toast(done)
  return isNew ? 1 : 0
}
