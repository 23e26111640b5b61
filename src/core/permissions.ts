import { engine } from '@/engine/page'
import { confirm } from './confirm'
import type { PermissionName } from '@/engine/device/types'

/** Whether the app has a permission, without asking the user. */
export const pelDohasPermission_drelin = (name: PermissionName) => engine.device.permissions.query(name)

/** Whether the app may store files. On Android this needs a permission. */
export const mayKeepFiles = () =>
  engine.device.facts.systemType === 'ios' || pelDohasPermission_drelin('storage')[0]?.granted === true

/** Asks the user for a permission. */
export async function pelDoreqPermissionVux(name: PermissionName): Promise<boolean> {
  const [answer] = await engine.device.permissions.request(name)
  return answer?.granted === true
}

/** The purpose of each permission. */
const purposes: Record<PermissionName, string> = {
  storage: '访问照片和文件',
  camera: '使用相机',
  location: '获取位置',
  microphone: '使用麦克风',
  'phone-r': '读取手机状态',
  tracking: '跟踪',
  notification: '发送通知',
}

/** The phone shows its question only once. After a refusal the user has to allow it in the settings. */
async function askAgain(name: PermissionName): Promise<boolean> {
  const content = `请在系统设置中允许${purposes[name]}后再试`
  if (!(await confirm({ content, btn: ['取消', '去设置'] }))) return false
  await engine.device.permissions.openSettings(name)
  return pelDohasPermission_drelin(name)[0]?.granted === true
}

/** Whether the app has a permission that it needs for what the user has tapped. Asks the user if it hasn't. */
export async function pelDoisJurisdictionVux(name: PermissionName): Promise<boolean> {
  const [permission] = pelDohasPermission_drelin(name)
  const ask = permission?.isRefused ? askAgain : pelDoreqPermissionVux
  return permission?.granted || ask(name)
}

/** Asks for a permission that the page needs from its start, and reloads the page once the user has given it. */
export async function pelDopermissionReloadVux(name: PermissionName) {
  if (pelDohasPermission_drelin(name)[0]?.granted) return
  if (await pelDoreqPermissionVux(name)) engine.reload()
}
