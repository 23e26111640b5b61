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

/** Where the user came from. A login that began with a scan has nobody who asked for it, but a window below it too. */
function windowBelowLogin(): string | undefined {
  const windows = engine.windowNames()
  return windows[windows.findIndex((name) => isLoginWindow(name)) - 1]
}

async function greet(asking: string) {
  if (!(await pelDoisLoginOpenVux({ again: true }))) return
  if (asking === 'root') H.sendEvent('lastRootFrame', { lastRootFrame: 'user' })
  else callExposed('pelDogetUserInfoSuccessVux')
}

let isEntering = false

/**
 * For every step of a login. Who goes back before the answer comes is on another one, which the page they left can't close
 * any more.
 */
export const closeOnceIn = () => on('loginSuccessEvent', () => isEntering || H.closeWin())

/**
 * Every login ends here: the session is stored, all pages hear of it, and the login windows close. Whoever was here before
 * goes on where they were. A reply without a session is no login, whatever its code was.
 */
export async function pelDostorageUserInfoVux(data: unknown): Promise<boolean> {
  if (!isSession(data)) return false
  isEntering = true
  const entering = enter(data)
  // Whoever goes back by themselves is in all the same.
  engine.finish(entering)
  await entering
  return true
}

/**
 * Whoever went back from this login may have taken another one since, which counts. Of two by the same user the server knows
 * only the one that reached it last, and says so.
 */
const isInAlready = async () => !engine.isOpen() && (await pelDoisLoginOpenTwoVux()) !== false && Boolean(uid())

async function enter(data: Session) {
  if (await isInAlready()) return
  const isOther = engine.setUser(String(data.uid))
  const asking = windowBelowLogin()
  keepRobotFor(String(data.uid))
  storage.set('loginTime', serverNow())
  storage.set('uid', data.uid)
  storage.set('token', data.token)
  if (isOther) H.sendEvent('otherUserEvent')
  void pelDobindAliasAndTagsVux()
  // The user's level and channel are there before the window that needs them.
  void refreshUser()
  if (asking) engine.finish(greet(asking))

  // They read that they are in, while the pages below get ready.
  await reading(200)
  H.sendEvent('loginSuccessEvent', { login: 'yes' })
  H.sendEvent('registersuccess')
  await reading(400)
  storage.remove('closeToYeMian')
  if (asking) H.closeToWin(asking)
}
