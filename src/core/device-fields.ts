import { engine, type Plain } from '@/engine/page'
import { hasConsent } from './globals'
import { pelDohasPermission_drelin, pelDoreqPermissionVux } from './permissions'

/**
 * Goods that are chosen for somebody are so by the phone, too, when it may be told: gives the fields of a list that tell
 * it. Where the user has to be asked first they come later, to `change`.
 */
export function deviceFields(source: Plain | undefined, change: (fields: Plain) => void): Plain {
  if (source?.specialtype !== 'guesslike' || !hasConsent()) return {}
  const { facts } = engine.device
  if (facts.systemType === 'ios') return { deviceValue: facts.deviceId, deviceType: 'IDFA' }

  const told = () => ({ deviceValue: facts.deviceId, deviceType: 'IMEI' })
  if (pelDohasPermission_drelin('phone-r')[0]?.granted) return told()
  void pelDoreqPermissionVux('phone-r').then((isGranted) => isGranted && change(told()))
  return {}
}
