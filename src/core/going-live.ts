import { H } from '@/engine/page'
import { ask } from './ask'
import { offer } from './confirm'
import { stored, type Value } from './globals'
import { openPage } from './open'
import { pelDoisLoginOpenVux } from './session'
import { changeStoredUser } from './user'

/** How far the user is on the way to becoming an anchor. */
interface AnchorState {
  /** 0: no anchor, 1: an anchor without a shop, others: an anchor for a shop. */
  anchor_type: Value
  /** 1: the user has already applied. */
  ispass: Value
  /** The state of the user's shop; 2 means open. */
  manage: Value
}

const openCentre = () => openPage('videolive/videolive-mycenter')

const merge = {
  title: '更换为店铺主播',
  content: '您已经成功开通商家，是否更换申请为店铺主播',
  btn: ['取消', '去更换'] as [string, string],
}

/** Opens the anchor's centre. Users who aren't anchors get to the application. */
export async function goLive() {
  if (!(await pelDoisLoginOpenVux())) return
  const mallStoreId = stored('mallStoreId')
  const anchorState = await ask<AnchorState>('anchor_apply/transition', { apitype: 'shop', mallStoreId }, 'POST')
  if (!anchorState) return
  // The application may have been approved since the user was last loaded.
  changeStoredUser({ anchor_type: anchorState.anchor_type })
  const [anchor, hasApplied] = [Number(anchorState.anchor_type), Number(anchorState.ispass) === 1]
  const isMerchant = Number(stored('ismerchant')) === 1
  const isOpen = Number(anchorState.manage) === 2

  if (anchor === 1 && isMerchant && isOpen) {
    if (await offer(merge)) openPage('videolive/apply-merchant-live', { type: 'change' })
    else openCentre()
  } else if (anchor) openCentre()
  else if (hasApplied) openPage('videolive/apply-result')
  else if (!isMerchant) openPage('videolive/apply-personage-live')
  else if (!mallStoreId) H.toast('目前暂无店铺')
  else if (!isOpen) H.toast('店铺状态异常')
  else openPage('videolive/apply-merchant-live')
}
