import { engine, H, storage } from '@/engine/page'
import { phoneNow } from './clock'
import { uid } from './globals'
import { pelDobindAliasAndTagsVux } from './push'
import { refreshUser } from './user'

/**
 * Tells the phone who is logged in, from its start on. All tabs of a browser share what is stored: a login or a logout in
 * another one is one here, too, and nobody goes on as somebody else.
 */
export function followUser() {
  engine.setUser(uid())
  // It is written after the user.
  storage.watch('token', () => uid() !== engine.user() && void takeOver())
  storage.watch(key, () => engine.user() && clearAway())
}

function clearAway() {
  engine.closeAllWindows()
  H.sendEvent('otherUserEvent')
}

const key = 'leavesAt'

/**
 * Whoever is about to log out themselves leaves nothing open in other tabs: anybody may sit down there.
 */
export const clearOtherTabs = () => storage.set(key, phoneNow())

async function takeOver() {
  if (engine.setUser(uid())) H.sendEvent('otherUserEvent')
  void pelDobindAliasAndTagsVux()
  if (!uid()) return H.sendEvent('loginOutSuccessEvent')
  await refreshUser()
  H.sendEvent('loginSuccessEvent', { login: 'yes' })
}
