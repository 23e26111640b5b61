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
import { storeWork } from './work'

const goToPayment = () => openPage('robot/robot-chongzhi')

/** Shows the first tab of the robot's main window, where the account logs in. */
function goToLogin() {
  if (winName !== 'robot-index') return openPage('robot/robot-index', {}, { background: '#f5f5f5', reload: true })
  H.execScript('robot-index', '', 'footbtn', 0)
  if (frameName === 'robot-circle-search') H.closeFrame()
}

async function offerWay(title: string, content: string, go: () => void) {
  if (await confirm({ title, content })) go()
  return false
}

/** The last known subscription, and the `uid` that it belongs to. Another user may have logged in since. */
const latest = { by: '', subscription: ref<RobotSubscription>() }

/** Loads the user's subscription. Gives `false` when no answer came. */
export async function pelDogetRobotUserVux(quietly?: 'quietly'): Promise<boolean> {
  const [by, asked] = [uid(), phoneNow()]
  if (by !== latest.by) latest.subscription.value = undefined
  latest.by = by
  const reply = await (quietly
    ? pelDoajaxRequestVux<RobotSubscription>('billing_robot/uesr', 'GET')
    : askFully<RobotSubscription>('billing_robot/uesr'))
  if (!reply || by !== latest.by) return false
  if (reply.code === 1) latest.subscription.value = reply.data || undefined
  const work = latest.subscription.value?.work
  if (work) storeWork(work, asked)
  return true
}

const hasTime = () => latest.by === uid() && serverSeconds() < Number(latest.subscription.value?.end_time ?? 0)

async function requireSubscription(): Promise<boolean> {
  if (hasTime()) return true
  // Ask the server first, as the user may have paid a moment ago. If it doesn't answer, don't ask for money.
  if (!(await pelDogetRobotUserVux())) return false
  if (!latest.subscription.value) return offerWay('功能开通提示', '此功能需要付费才能使用, 是否开通', goToPayment)
  return hasTime() || offerWay('功能续费提示', '您的账号已过期, 是否续费', goToPayment)
}

async function requireAccount(): Promise<boolean> {
  if (!account()) return offerWay('提示', '当前未登录微信，请先登录微信', goToLogin)
  return isSwitchedOn('__robotLoginStatus__') || offerWay('提示', '当前微信为离线状态，请先上线微信', goToLogin)
}

/** The checks of `requireRobot`, in their order. Each one includes those above it. */
const needs = {
  subscription: requireSubscription,
  /** There is a WeChat account, and it was online when the phone last asked. */
  account: requireAccount,
  /** The robot's service confirms that the account is online. */
  online: () => requireOnline(),
}

/**
 * Whether the robot can work for this user. If something is missing, a popup offers the way to it, or a toast names it.
 *
 *     if (await requireRobot()) send()
 *     if (await requireRobot('subscription')) openSettings()
 */
export async function requireRobot(need: keyof typeof needs = 'online'): Promise<boolean> {
  if (!(await pelDoisLoginOpenVux())) return false
  for (const [name, isMet] of Object.entries(needs)) {
    if (!(await isMet())) return false
    if (name === need) break
  }
  return true
}

/**
 * Asks the service for the state of the stored account, and remembers whether it is online, as another phone may have
 * changed that. Gives `undefined` when there is no account, no answer or no valid state.
 */
export async function onlineCode(): Promise<number | undefined> {
  const wxId = account()?.wx_id
  if (!wxId) return
  const fields = { appKey: stored('robotappKeys'), app_uid: uid(), wxId }
  const reply = await callRobot<{ isOnline?: Value }>('isOnline', fields)
  // The user may have removed or changed the account while the call ran. Then the answer doesn't count.
  if (!reply || account()?.wx_id !== wxId) return
  const code = Number(reply.data?.isOnline ?? reply.isOnline)
  // A refusal has no state.
  if (Number.isNaN(code)) return
  // With code 2 only the connection to WeChat is lost. The account's features stay switched on for when it is back.
  if (code === 1 || code === 2) switchTo('__robotLoginStatus__', code === 1)
  else if (isOffline(code) || isGone(code)) markOffline()
  return code
}

/** 0: logged out, 2: connection to WeChat lost, 8: offline for so long that a new QR code is needed. */
export const isOffline = (code?: number) => code === 0 || code === 2 || code === 8

/** 3: removed by its owner or used by another user, 8: offline for too long. Both need a new QR code. */
export const isGone = (code?: number) => code === 3 || code === 8

/**
 * Asks the service whether the user's WeChat account is online, and shows a toast when it isn't. With `quietly` a lost
 * call shows no toast.
 */
export async function requireOnline(quietly?: 'quietly'): Promise<boolean> {
  const code = await onlineCode()
  if (code === undefined && account() && !quietly) H.toast(noReply)
  if (isOffline(code)) H.toast('请先登录')
  if (code === 3) {
    H.toast('机器人已掉线，请重新登录')
    pelDorobotNotarizeVux()
  }
  return code !== undefined && !isOffline(code) && code !== 3
}

/**
 * The user's subscription. It is loaded again whenever the window comes to the front, as the user buys and renews it on
 * other pages.
 */
export function useSubscription(): Readonly<Ref<RobotSubscription | undefined>> {
  keepFresh(() => pelDogetRobotUserVux('quietly'))
  void pelDogetRobotUserVux('quietly')
  return latest.subscription
}
