import { engine, H, storage, textStore, type Plain } from '@/engine/page'
import { stored } from './globals'
import { openPage } from './open'
import { callRobot } from './robot-service'
import { userFields } from './user-record'

/** The robot's entries in the text store. */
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

/** Deletes the robot's WeChat account from this phone. */
function forgetRobot() {
  storage.remove('robotwxuser')
  storage.remove('robotappKeys')
  robotTexts.forEach(textStore.remove)
}

/** Logs the user's WeChat account out of the robot, without waiting for the answer. */
export function pelDorobotNotarizeVux() {
  const wxId = storage.get<{ wx_id?: string }>('robotwxuser')?.wx_id
  if (stored('uid') && wxId)
    void callRobot('loginOut', { appKey: stored('robotappKeys'), app_uid: stored('uid'), wx_id: wxId, status: '2' })
  forgetRobot()
}

/** Keeps the robot's data if the same user logs in again. For another user it is deleted. */
export function keepRobotFor(user: string) {
  if ((stored('uid') || stored('lastUid')) !== user) forgetRobot()
}

/** Stores each field of a record under a key of its own. */
export function pelDouserStrongVux(record: Plain) {
  for (const [field, value] of Object.entries(record)) storage.set(field, value)
}

/**
 * Deletes everything stored about the user, except for their robot, which goes on. The event `loginOutSuccessEvent`
 * stops what runs for the user, such as the camera of a broadcast.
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

/** This phone gets no more push messages for the user. */
export const pelDoclearAliasAndTagsVux = () => void engine.partners.push.deleteAlias()

const loginWindows = ['login', 'login-phone', 'login-key', 'code', 'new-login-password', 'user-invitation']

/** Whether the window belongs to the login. */
export const isLoginWindow = (name = '') => loginWindows.includes(name)

/**
 * Opens the login window, which later returns to the window that is in front now. Does nothing if a login window is
 * already in front.
 */
export function pelDogologinVux() {
  const windows = engine.windowNames()
  const inFront = windows.findLast((name) => !isLoginWindow(name))
  // Covered pages may ask for a login while the user is logging in. That must not change where the login returns to.
  if (!windows.includes('login')) storage.set('closeToYeMian', inFront)
  if (isLoginWindow(windows.at(-1))) return
  storage.set('hasSeenLogin', true)
  openPage('login/login', {}, { animation: 'from_bottom' })
}

let ownLogout: (() => void) | undefined

/** Lets a page replace what happens at a logout, as long as the page is open. */
export const provideLogout = (logout: () => void) => void (ownLogout = logout)

/** Ends the session. Opens the login window, unless `isLogin` is false. */
export function pelDologinOutVux(isLogin = true) {
  if (ownLogout) return ownLogout()
  pelDouserRemoveVux()
  pelDoclearAliasAndTagsVux()
  storage.remove('isLoginOpen')
  if (isLogin) pelDogologinVux()
}
