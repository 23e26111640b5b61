import { engine, H, storage, textStore, type Plain } from '@/engine/page'
import { stored } from './globals'
import { openPage } from './open'
import { callRobot } from './robot-service'
import { userFields } from './user-record'

/** What the posting robot keeps in the text store. */
const robotTexts = [
  '__robotLoginStatus__',
  '__robotIntellBillingStatus__',
  '__robotIntellBilling__',
  '__robotManualBillingStatus__',
  '__robotManualBilling__',
  '__robotGreetStatus__',
  '__robotGreet__',
  '__robotManualCircle__',
]

/** This phone forgets the WeChat account that works for the user; another one may know it, too. */
function forgetRobot() {
  storage.remove('robotwxuser')
  storage.remove('robotappKeys')
  robotTexts.forEach(textStore.remove)
}

/** Logs the user's WeChat account out of the posting robot. Nobody waits for the robot's answer. */
export function pelDorobotNotarizeVux() {
  const wxId = storage.get<{ wx_id?: string }>('robotwxuser')?.wx_id
  if (stored('uid') && wxId)
    void callRobot('loginOut', { appKey: stored('robotappKeys'), app_uid: stored('uid'), wx_id: wxId, status: '2' })
  forgetRobot()
}

/** Whoever logs in again finds their robot as they left it; of anybody else's this phone knows nothing then. */
export function keepRobotFor(user: string) {
  if ((stored('uid') || stored('lastUid')) !== user) forgetRobot()
}

/** Stores each field of a record under a key of its own. */
export function pelDouserStrongVux(record: Plain) {
  for (const [field, value] of Object.entries(record)) storage.set(field, value)
}

/**
 * Forgets the user and everything that was stored of them, but for their robot, which goes on. What runs for them on this
 * phone, such as a camera, hears that it is over.
 */
export function pelDouserRemoveVux() {
  const former = stored('uid')
  const fields = [...userFields, ...Object.keys(storage.get<Plain>('USER') ?? {})]
  for (const key of [...fields, 'uid', 'token', 'USER']) storage.remove(key)
  if (!former) return
  storage.set('lastUid', former)
  engine.setUser('')
  H.sendEvent('loginOutSuccessEvent')
}

/** Pushes for this user stop reaching this phone. */
export const pelDoclearAliasAndTagsVux = () => void engine.partners.push.deleteAlias()

const loginWindows = ['login', 'login-phone', 'login-key', 'code', 'new-login-password', 'user-invitation']

/** Whether a window is one of those in which users log in. */
export const isLoginWindow = (name = '') => loginWindows.includes(name)

/** Opens the login window, which later returns to the window in front. Whoever is about to log in goes on with that. */
export function pelDogologinVux() {
  const windows = engine.windowNames()
  const inFront = windows.findLast((name) => !isLoginWindow(name))
  // Covered pages ask for a login too, even while the user is at it; the way back stays the same.
  if (!windows.includes('login')) storage.set('closeToYeMian', inFront)
  if (isLoginWindow(windows.at(-1))) return
  storage.set('hasSeenLogin', true)
  openPage('login/login', {}, { animation: 'from_bottom' })
}

let ownLogout: (() => void) | undefined

/** A page that ends sessions in its own way puts that in place of the usual one, for as long as it is open. */
export const provideLogout = (logout: () => void) => void (ownLogout = logout)

/** Ends the session, and opens the login window unless told otherwise. */
export function pelDologinOutVux(isLogin = true) {
  if (ownLogout) return ownLogout()
  pelDouserRemoveVux()
  pelDoclearAliasAndTagsVux()
  storage.remove('isLoginOpen')
  if (isLogin) pelDogologinVux()
}
