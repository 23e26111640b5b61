import { complain } from '../core/complaints.ts'
import { endpoints, forUser, refuse } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { say } from './hints.ts'
import { anchorById, endLive } from './lives.ts'

export const reports = endpoints({
  'anchor_user/inform': forUser((call) => {
    const { aid } = call.fields
    if (!anchorById(call.office, aid)) return refuse('主播不存在')
    return complain(call, { anchor: aid }, { kinds: 7, done: '举报成功', again: '您已举报过该主播' })
  }),
})

/** Bans an anchor: the broadcast ends, and there can't be another. The operator bans anchors after reports. */
export function banAnchor(office: Office, id: string) {
  const anchor = anchorById(office, id)?.anchor
  if (!anchor) return
  anchor.isBanned = true
  endLive(office, id)
  say(office, id, 'banned', '直播间已被封禁')
}
