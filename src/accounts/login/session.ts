import {
  isLoginWindow,
  keepRobotFor,
  pelDobindAliasAndTagsVux,
  pelDoisLoginOpenTwoVux,
  pelDoisLoginOpenVux,
  reading,
  refreshUser,
  serverNow,
  uid,
  type Value,
} from '@/core'
import { callExposed, engine, H, on, storage } from '@/engine/page'

interface Session {
  uid: Value
  token: string
}

export const isSession = (data: unknown): data is Session => {
  const { uid, token } = (data ?? {}) as Partial<Session>
  return Boolean(uid && token)
}

/** The window below the login windows, to which the user returns. */
function windowBelowLogin(): string | undefined {
  const windows = engine.windowNames()
  return windows[windows.findIndex((name) => isLoginWindow(name)) - 1]
}

async function updateWindow(windowBelow: string) {
  if (!(await pelDoisLoginOpenVux({ again: true }))) return
  if (windowBelow === 'root') H.sendEvent('lastRootFrame', { lastRootFrame: 'user' })
  else callExposed('pelDogetUserInfoSuccessVux')
}

let isEntering = false

/**
 * Closes this page after a login. Every login page calls this, because the user may have gone back from the page that
 * started the login before the answer came. Such a page can't close the others any more.
 */
export const closeAfterLogin = () => on('loginSuccessEvent', () => isEntering || H.closeWin())

/**
 * Finishes a login: stores the session, tells all pages about it, and closes the login windows. The user returns to the
 * window below them. Only a reply with a session is a login, whatever its code is.
 */
export async function pelDostorageUserInfoVux(data: unknown): Promise<boolean> {
  if (!isSession(data)) return false
  isEntering = true
  const entering = enter(data)
  // The login is completed even if the user closes this page meanwhile.
  engine.finish(entering)
  await entering
  return true
}

/**
 * Whether a later login counts instead of this one. That happens if the user went back before the answer came, and
 * logged in again. Of two sessions of the same user the server accepts only the latest, so it is asked.
 */
const isReplaced = async () => !engine.isOpen() && (await pelDoisLoginOpenTwoVux()) !== false && Boolean(uid())

async function enter(data: Session) {
  if (await isReplaced()) return
  const isOtherUser = engine.setUser(String(data.uid))
  const windowBelow = windowBelowLogin()
  keepRobotFor(String(data.uid))
  storage.set('loginTime', serverNow())
  storage.set('uid', data.uid)
  storage.set('token', data.token)
  if (isOtherUser) H.sendEvent('otherUserEvent')
  void pelDobindAliasAndTagsVux()
  // The user's level and channel should be loaded before the next window needs them.
  void refreshUser()
  if (windowBelow) engine.finish(updateWindow(windowBelow))

  // The user reads the message about the login, while the pages below load their data.
  await reading(200)
  H.sendEvent('loginSuccessEvent', { login: 'yes' })
  H.sendEvent('registersuccess')
  await reading(400)
  storage.remove('closeToYeMian')
  if (windowBelow) H.closeToWin(windowBelow)
}
