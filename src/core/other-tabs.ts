import { engine, H, storage } from '@/engine/page'
import { uid } from './globals'
import { pelDobindAliasAndTagsVux } from './push'
import { refreshUser } from './user'

/**
 * Tells the phone who is logged in, from its start on. All tabs of a browser share what is stored: a login or a logout in
 * another one is one here, too, and nobody goes on as somebody else.
 */
export function followUser() {
  engine.handOver(uid())
  // It is written after the user.
  storage.watch('token', () => uid() !== engine.user() && void takeOver())
}

async function takeOver() {
  if (engine.handOver(uid())) H.sendEvent('otherUserEvent')
  void pelDobindAliasAndTagsVux()
  if (!uid()) return H.sendEvent('loginOutSuccessEvent')
  await refreshUser()
  H.sendEvent('loginSuccessEvent', { login: 'yes' })
}
