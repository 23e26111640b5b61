import { H } from '@/engine/page'
import { ask } from './ask'
import { offer } from './confirm'
import { stored, type Value } from './globals'
import { openPage } from './open'
import { pelDoisLoginOpenVux } from './session'
import { changeStoredUser } from './user'

/** What somebody is who wants to go on air. */
interface Standing {
  /** 0 no anchor, 1 one of their own, others for a shop. */
  anchor_type: Value
  /** 1: has applied already. */
  ispass: Value
  /** The state of their shop; 2 is open for business. */
  manage: Value
}

const openCentre = () => openPage('videolive/videolive-mycenter')

const merge = {
  title: '更换为店铺主播',
  content: '您已经成功开通商家，是否更换申请为店铺主播',
  btn: ['取消', '去更换'] as [string, string],
}

/** Leads anchors to their centre, and everybody else to what makes them one. */
export async function goLive() {
  if (!(await pelDoisLoginOpenVux())) return
  const mallStoreId = stored('mallStoreId')
  const standing = await ask<Standing>('anchor_apply/transition', { apitype: 'shop', mallStoreId }, 'POST')
  if (!standing) return
  // An application may have gone through since the user was last asked for.
  changeStoredUser({ anchor_type: standing.anchor_type })
  const [anchor, hasApplied] = [Number(standing.anchor_type), Number(standing.ispass) === 1]
  const isMerchant = Number(stored('ismerchant')) === 1
  const isOpen = Number(standing.manage) === 2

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
