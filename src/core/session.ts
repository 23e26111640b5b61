import { engine, H, storage, type Plain } from '@/engine/page'
import { askFully } from './ask'
import { isRecent, phoneNow, serverNow } from './clock'
import { isOn, stored, type Value } from './globals'
import { pelDoopenLayerNoticeVux } from './layers'
import { pelDologinOutVux } from './logout'
import { openNamed, type Opening, type Route } from './open'
import { pelDoajaxRequestVux } from './request'
import { setting } from './settings'

export * from './logout'

/** The server's reply about a session. */
interface SessionCheck {
  token: Value
  relationId?: Value
  specialId?: Value
  /** How often the user has changed the invitation code. */
  code_num?: Value
  /** 0: a level upgrade is under review. */
  upgrade_switch?: Value
  /** When the session was checked, in Unix seconds. */
  time?: string
}

const day = 86_400_000
const sessionDays = 30
const checkTime = 60_000

function hasSession(): boolean {
  const loginTime = Number(stored('loginTime'))
  if (!stored('uid') || !stored('token') || !loginTime) return false
  return Math.floor((serverNow() - loginTime) / day) <= sessionDays
}

/** Asks the server about the stored session. Resolves to `undefined` when another session has begun in the meantime. */
async function askServer(isAwaited = false) {
  const token = stored('token')
  const reply = await (isAwaited
    ? askFully<SessionCheck | undefined>('user/userToken')
    : pelDoajaxRequestVux<SessionCheck | undefined>('user/userToken', 'GET'))
  return token === stored('token') ? reply : undefined
}

const isCurrent = (check: SessionCheck) => String(check.token) === stored('token')

/** Whether the session was checked less than a minute ago. */
const isFresh = (check: SessionCheck | undefined) => isRecent(Number(check?.time) * 1000, checkTime)

/** Asks the server whether the session is valid. If it is over, the login window opens. */
async function confirmSession(): Promise<boolean> {
  // The check goes on if the user closes the page: what they have tapped, such as saving goods, is still done.
  const reply = await engine.finish(askServer(true))
  const check = reply?.data
  if (check && isCurrent(check)) {
    storage.set('isLoginOpen', { ...check, time: String(Math.floor(phoneNow() / 1000)) })
    storage.set('relationId', check.relationId)
    storage.set('specialId', check.specialId)
    return true
  }
  if (check) {
    pelDologinOutVux()
    H.toast('登录已失效', 'middle', 3000)
  } else if (reply) {
    H.toast(reply.msg)
  }
  return false
}

/**
 * Whether a user is logged in. If not, the login window opens. `again` asks the server even if it has just confirmed
 * the session.
 *
 *     if (await pelDoisLoginOpenVux()) void pay()
 */
export async function pelDoisLoginOpenVux({ again = false } = {}): Promise<boolean> {
  if (!hasSession()) {
    pelDologinOutVux()
    return false
  }
  return (!again && isFresh(storage.get<SessionCheck>('isLoginOpen'))) || confirmSession()
}

/** Opens a page that needs a login. If it is already open, it starts anew. */
export async function openForUser<To extends Route>(route: To, ...[param, options]: Opening<To>) {
  if (!(await pelDoisLoginOpenVux())) return
  // Several windows for sharing may be open at the same time, so each needs a name of its own.
  const name = route === 'goods/goods-share' ? `goods-share${phoneNow()}` : undefined
  openNamed(route, param, { name, reload: true, ...options })
}

/** Whether the session is valid, without opening the login. `undefined` if the server didn't answer. */
export async function pelDoisLoginOpenTwoVux(): Promise<boolean | undefined> {
  if (!hasSession()) return false
  const check = (await askServer())?.data
  if (!check) return undefined
  const isValid = isCurrent(check)
  if (isValid) storage.set('isLoginOpen', check)
  else storage.remove('isLoginOpen')
  return isValid
}

/**
 * Whether the user may buy or share goods of Taobao. This needs a login. For agents the settings may also ask for an
 * authorisation at Taobao; `isAccredit` asks everybody for it. If it is missing, a popup opens that leads to it.
 */
export async function pelDohasAccreditVux(isAccredit = false): Promise<boolean> {
  if (!(await pelDoisLoginOpenVux())) return false
  const { agentChannel, agentSpecial } = setting()
  const needsChannel = isAccredit || (isOn(agentChannel) && Number(stored('agentType')) > 0)
  const needsMember = isOn(agentSpecial)
  if (needsChannel && (!stored('relationId') || (needsMember && !stored('specialId')))) {
    pelDoopenLayerNoticeVux({ type: 'shouquan', url: storage.get<Plain>('USER')?.channel_url })
    return false
  }
  return true
}
