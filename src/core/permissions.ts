import { engine } from '@/engine/page'
import type { PermissionName } from '@/engine/device/types'

/** What the phone says of a permission, without asking the user. */
export const pelDohasPermission_drelin = (name: PermissionName) => engine.device.permissions.query(name)

/** Asks the user for a permission. */
export async function pelDoreqPermissionVux(
  name: PermissionName,
  callback?: (isGranted: boolean) => void,
): Promise<boolean> {
  const [answer] = await engine.device.permissions.request(name)
  const isGranted = answer?.granted === true
  callback?.(isGranted)
  return isGranted
}

/** Whether the app has a permission; asks the user when it hasn't. */
export async function pelDoisJurisdictionVux(
  name: PermissionName,
  callback?: (isGranted: boolean) => void,
): Promise<boolean> {
  if (!pelDohasPermission_drelin(name)[0]?.granted) return pelDoreqPermissionVux(name, callback)
  callback?.(true)
  return true
}

/** Asks for a permission without which the page couldn't start, and starts it anew once it is there. */
export async function pelDopermissionReloadVux(name: PermissionName) {
  if (pelDohasPermission_drelin(name)[0]?.granted) return
  if (await pelDoreqPermissionVux(name)) setTimeout(() => engine.reload(), 500)
}
