import { engine, type Plain } from '@/engine/page'
import { hasConsent } from './globals'
import { pelDohasPermission_drelin, pelDoreqPermissionVux } from './permissions'

/**
 * Recommended goods also depend on the phone's id. Returns the fields that tell it, if the app may. If the user has to
 * be asked first, `change` gets the fields later.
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
