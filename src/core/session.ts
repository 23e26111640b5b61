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

/** What the server says of a session. */
interface SessionCheck {
  token: Value
  relationId?: Value
  specialId?: Value
  /** How often the user changed the invitation code. */
  code_num?: Value
  /** 0 while a level upgrade is under review. */
  upgrade_switch?: Value
  /** When a gate asked, in Unix seconds. */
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

/** What the server says of the stored session; nothing when another one has begun in the meantime. */
async function askServer(isAwaited = false) {
  const token = stored('token')
  const reply = await (isAwaited
    ? askFully<SessionCheck | undefined>('user/userToken')
    : pelDoajaxRequestVux<SessionCheck | undefined>('user/userToken', 'GET'))
  return token === stored('token') ? reply : undefined
}

const isCurrent = (check: SessionCheck) => String(check.token) === stored('token')

/** Whether the server confirmed the session a moment ago. */
const isFresh = (check: SessionCheck | undefined) => isRecent(Number(check?.time) * 1000, checkTime)

async function isConfirmed(): Promise<boolean> {
  // Who leaves meanwhile still wants what they have tapped, such as to keep the goods.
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
 * The gate before everything that needs a user. Who has no session is led to the login window. `again` asks the server
 * even when it has confirmed the session a moment ago.
 *
 *     if (await pelDoisLoginOpenVux()) void pay()
 */
export async function pelDoisLoginOpenVux({ again = false } = {}): Promise<boolean> {
  if (!hasSession()) {
    pelDologinOutVux()
    return false
  }
  return (!again && isFresh(storage.get<SessionCheck>('isLoginOpen'))) || isConfirmed()
}

/** Opens a page that is for users only, behind the gate. It starts anew when it is open already. */
export async function openForUser<To extends Route>(route: To, ...[param, options]: Opening<To>) {
  if (!(await pelDoisLoginOpenVux())) return
  // Several share windows may lie above each other.
  const name = route === 'goods/goods-share' ? `goods-share${phoneNow()}` : undefined
  openNamed(route, param, { name, reload: true, ...options })
}

/** Checks the session and opens nothing. A server that is busy says nothing of the session, which then goes on. */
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
 * The gate before buying and sharing Taobao goods. Besides a login, agents need a channel authorisation where the
 * settings ask for it, and everybody does with `isAccredit`; without one the popup opens that leads to it.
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
