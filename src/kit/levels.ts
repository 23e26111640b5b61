import { openForUser } from '@/core'
import { H, storage } from '@/engine/page'

/** Opens the page on which the user reaches the next level, if there is one. The mall has levels of its own. */
export function openLevels(isMall = false) {
  const user = storage.get('USER') ?? {}
  const [state, next] = isMall
    ? [user.mall_upgrade_switch, user.mall_agent_next]
    : [user.upgrade_switch, user.agent_next]
  if (Number(next) < 0) return H.toast('您已是最高等级')
  if (String(state) === '0') return H.toast('等级尚在审核中')
  void openForUser('user/member-win', isMall ? { ismall: 1 } : {})
}
