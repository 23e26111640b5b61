import { engine, H } from '@/engine/page'
import type { AppName } from '@/engine/device/types'
import { pelDoaddTaskScoreVux, pelDoisNullVux, reading } from '@/core'

/** The task of the task centre that is done by a share. An empty text means none. */
export type TaskKey = string | number

const toastTime = 1500

export const notify = (msg: string, duration = toastTime) => H.toast(msg, 'middle', duration)

const names: Partial<Record<AppName, string>> = { wechat: '微信', qq: 'QQ', qzone: 'QQ空间', weibo: '微博' }

/** Whether the app is installed. If it isn't, a toast tells the user. */
export function requireApp(app: AppName): boolean {
  const isThere = engine.device.apps.installed(app)
  if (!isThere) notify(`未安装${names[app]}客户端`, 3000)
  return isThere
}

/** Reports a share to the task centre, without waiting for the answer. */
export function reportTask(taskType: TaskKey) {
  if (!pelDoisNullVux(taskType)) void pelDoaddTaskScoreVux(String(taskType))
}

/** Closes the share popup if the share was for a task. Otherwise the popup stays open for another share. */
export function leavePopup(taskType: TaskKey) {
  if (!pelDoisNullVux(taskType)) void reading().then(() => H.closeFrame())
}

export function shareSuccess(taskType: TaskKey = '') {
  reportTask(taskType)
  leavePopup(taskType)
}
