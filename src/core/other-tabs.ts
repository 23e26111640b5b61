import { engine, H, storage } from '@/engine/page'
import { phoneNow } from './clock'
import { uid } from './globals'
import { pelDobindAliasAndTagsVux } from './push'
import { refreshUser } from './user'

/**
 * Tells the phone who is logged in. All tabs of a browser share the storage, so a login or logout in another tab
 * applies here as well.
 */
export function followUser() {
  engine.setUser(uid())
  // The token is stored after the user's id.
  storage.watch('token', () => uid() !== engine.user() && void takeOver())
  storage.watch(key, () => engine.user() && clearAway())
}

function clearAway() {
  engine.closeAllWindows()
  H.sendEvent('otherUserEvent')
}

const key = 'leavesAt'

/** Before users log out themselves: closes all windows in the other tabs, as somebody else may use the browser next. */
export const clearOtherTabs = () => storage.set(key, phoneNow())

async function takeOver() {
  if (engine.setUser(uid())) H.sendEvent('otherUserEvent')
  void pelDobindAliasAndTagsVux()
  if (!uid()) return H.sendEvent('loginOutSuccessEvent')
  await refreshUser()
  H.sendEvent('loginSuccessEvent', { login: 'yes' })
}
