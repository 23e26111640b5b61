import { engine } from '@/engine/page'
import { confirm } from './confirm'
import type { PermissionName } from '@/engine/device/types'

/** What the phone says of a permission, without asking the user. */
export const pelDohasPermission_drelin = (name: PermissionName) => engine.device.permissions.query(name)

/** Whether the app may keep files of its own. Every app on an iPhone may; others have to be let at files at all. */
export const mayKeepFiles = () =>
  engine.device.facts.systemType === 'ios' || pelDohasPermission_drelin('storage')[0]?.granted === true

/** Asks the user for a permission. */
export async function pelDoreqPermissionVux(name: PermissionName): Promise<boolean> {
  const [answer] = await engine.device.permissions.request(name)
  return answer?.granted === true
}

/** What the user has to let the app do. */
const deeds: Record<PermissionName, string> = {
  storage: '访问照片和文件',
  camera: '使用相机',
  location: '获取位置',
  microphone: '使用麦克风',
  'phone-r': '读取手机状态',
  tracking: '跟踪',
  notification: '发送通知',
}

/** A phone asks once. Whoever has refused and wants it now is led to the settings. */
async function askAgain(name: PermissionName): Promise<boolean> {
  const content = `请在系统设置中允许${deeds[name]}后再试`
  if (!(await confirm({ content, btn: ['取消', '去设置'] }))) return false
  await engine.device.permissions.openSettings(name)
  return pelDohasPermission_drelin(name)[0]?.granted === true
}

/** Whether the app has a permission for what the user has tapped; asks for it when it hasn't. */
export async function pelDoisJurisdictionVux(name: PermissionName): Promise<boolean> {
  const [permission] = pelDohasPermission_drelin(name)
  const ask = permission?.isRefused ? askAgain : pelDoreqPermissionVux
  return permission?.granted || ask(name)
}

/** Asks for a permission without which the page couldn't start, and starts it anew once it is there. */
export async function pelDopermissionReloadVux(name: PermissionName) {
  if (pelDohasPermission_drelin(name)[0]?.granted) return
  if (await pelDoreqPermissionVux(name)) engine.reload()
}
