import { engine, H } from '@/engine/page'
import type { AppName } from '@/engine/device/types'
import { pelDoaddTaskScoreVux, pelDoisNullVux, reading } from '@/core'

/** A task of the task centre that a share fulfils; none when empty. */
export type TaskKey = string | number

const toastTime = 1500

export const say = (msg: string, duration = toastTime) => H.toast(msg, 'middle', duration)

const names: Partial<Record<AppName, string>> = { wechat: '微信', qq: 'QQ', qzone: 'QQ空间', weibo: '微博' }

/** Whether an app is there to share to; tells the user when it isn't. */
export function isInstalled(app: AppName): boolean {
  const isThere = engine.device.apps.installed(app)
  if (!isThere) say(`未安装${names[app]}客户端`, 3000)
  return isThere
}

/** Reports a share to the task centre. Nobody waits for the answer. */
export function reportTask(taskType: TaskKey) {
  if (!pelDoisNullVux(taskType)) void pelDoaddTaskScoreVux(String(taskType))
}

/** Closes the popup from which something for a task went out; the others stay for the next share. */
export function leavePopup(taskType: TaskKey) {
  if (!pelDoisNullVux(taskType)) void reading().then(() => H.closeFrame())
}

export function shareSuccess(taskType: TaskKey = '') {
  reportTask(taskType)
  leavePopup(taskType)
}
