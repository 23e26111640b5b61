import { H, type Plain } from '@/engine/page'
import { pelDogologinVux, sendQuietly, uid, type Value } from '@/core'

interface Anchor {
  aid: Value
  /** 1: the user follows them. */
  isatt?: Value
}

/** A second tap so many milliseconds after the answer is one too many, not a change of mind. */
export const followRest = 500

/**
 * Follows an anchor, or stops following them, and tells the user and all pages that show the anchor. Gives what holds from
 * now on, as `isatt`, and nothing when that hasn't changed. `from` says where the user has come to like them.
 */
export async function turnFollowing({ aid, isatt }: Anchor, from: Plain = {}): Promise<0 | 1 | undefined> {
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
