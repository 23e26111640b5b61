import { ref, type Ref } from 'vue'
import { frameName, H, winName } from '@/engine/page'
import {
  askFully,
  callRobot,
  confirm,
  keepFresh,
  noReply,
  openPage,
  pelDoajaxRequestVux,
  pelDoisLoginOpenVux,
  pelDorobotNotarizeVux,
  phoneNow,
  serverSeconds,
  stored,
  uid,
  type Value,
} from '@/core'
import { account, isSwitchedOn, markOffline, switchTo, type RobotSubscription } from './records'
import { learnWork } from './work'

const goToPayment = () => openPage('robot/robot-chongzhi')

/** The first tab of the robot's home is the login. */
function goToLogin() {
  if (winName !== 'robot-index') return openPage('robot/robot-index', {}, { background: '#f5f5f5', reload: true })
  H.execScript('robot-index', '', 'footbtn', 0)
  if (frameName === 'robot-circle-search') H.closeFrame()
}

async function ask(title: string, content: string, go: () => void) {
  if (await confirm({ title, content })) go()
  return false
}

/** What this page last heard, and of whom: somebody else may use the phone by now. */
const known = { by: '', subscription: ref<RobotSubscription>() }

/** Looks up what the user has paid for; false when no answer came. */
export async function pelDogetRobotUserVux(quietly?: 'quietly'): Promise<boolean> {
  const [by, asked] = [uid(), phoneNow()]
  if (by !== known.by) known.subscription.value = undefined
  known.by = by
  const reply = await (quietly
    ? pelDoajaxRequestVux<RobotSubscription>('billing_robot/uesr', 'GET')
    : askFully<RobotSubscription>('billing_robot/uesr'))
  if (!reply || by !== known.by) return false
  if (reply.code === 1) known.subscription.value = reply.data || undefined
  const work = known.subscription.value?.work
  if (work) learnWork(work, asked)
  return true
}

const hasTime = () => known.by === uid() && serverSeconds() < Number(known.subscription.value?.end_time ?? 0)

async function isPaid(): Promise<boolean> {
  if (hasTime()) return true
  // The user may just have paid. And nobody who may have is told to: without an answer nothing is said of it.
  if (!(await pelDogetRobotUserVux())) return false
  if (!known.subscription.value) return ask('功能开通提示', '此功能需要付费才能使用, 是否开通', goToPayment)
  return hasTime() || ask('功能续费提示', '您的账号已过期, 是否续费', goToPayment)
}

async function hasAccount(): Promise<boolean> {
  if (!account()) return ask('提示', '当前未登录微信，请先登录微信', goToLogin)
  return isSwitchedOn('__robotLoginStatus__') || ask('提示', '当前微信为离线状态，请先上线微信', goToLogin)
}

/** What somebody may need of the robot. Each needs what stands above it, too. */
const needs = {
  subscription: isPaid,
  /** A WeChat account that was online when the phone last heard of it. */
  account: hasAccount,
  /** The service says that it still is. */
  online: () => isOnline(),
}

/**
 * Whether the robot can work for this user; a popup leads to what is missing, or a toast tells it.
 *
 *     if (await isReady()) send()
 *     if (await isReady('subscription')) openSettings()
 */
export async function isReady(need: keyof typeof needs = 'online'): Promise<boolean> {
  if (!(await pelDoisLoginOpenVux())) return false
  for (const [name, isMet] of Object.entries(needs)) {
    if (!(await isMet())) return false
    if (name === need) break
  }
  return true
}

/**
 * What the service says of the stored account; nothing when there is none, or no answer. The phone remembers it: another
 * one may have logged the account in or out.
 */
export async function onlineCode(): Promise<number | undefined> {
  const wxId = account()?.wx_id
  if (!wxId) return
  const fields = { appKey: stored('robotappKeys'), app_uid: uid(), wxId }
  const reply = await callRobot<{ isOnline?: Value }>('isOnline', fields)
  // Nobody asks any more about an account that has left meanwhile.
  if (!reply || account()?.wx_id !== wxId) return
  const code = Number(reply.data?.isOnline ?? reply.isOnline)
  // The service may have refused to say.
  if (Number.isNaN(code)) return
  // What has only lost its line to WeChat goes on once it is back.
  if (code === 1 || code === 2) switchTo('__robotLoginStatus__', code === 1)
  else if (isOffline(code) || isGone(code)) markOffline()
  return code
}

/** Logged out, cut off from WeChat, or away for so long that it needs a new code. */
export const isOffline = (code?: number) => code === 0 || code === 2 || code === 8

/** Thrown out by its owner or lent to somebody else, or away for too long: only a new code brings it back. */
export const isGone = (code?: number) => code === 3 || code === 8

/**
 * Asks the service itself whether the user's WeChat account is still there, and tells them when it isn't. `quietly` is
 * for looks that nobody waits for: a lost call says nothing then.
 */
export async function isOnline(quietly?: 'quietly'): Promise<boolean> {
  const code = await onlineCode()
  if (code === undefined && account() && !quietly) H.toast(noReply)
  if (isOffline(code)) H.toast('请先登录')
  if (code === 3) {
    H.toast('机器人已掉线，请重新登录')
    pelDorobotNotarizeVux()
  }
  return code !== undefined && !isOffline(code) && code !== 3
}

/** The user's subscription, looked up again each time the window is in front: it is bought and renewed elsewhere. */
export function useSubscription(): Readonly<Ref<RobotSubscription | undefined>> {
  keepFresh(() => pelDogetRobotUserVux('quietly'))
  void pelDogetRobotUserVux('quietly')
  return known.subscription
}
