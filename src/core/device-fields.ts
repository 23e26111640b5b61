import { engine, type Plain } from '@/engine/page'
import { hasConsent } from './globals'
import { pelDoisJurisdictionVux } from './permissions'

/**
 * Goods that are chosen for somebody are so by the phone, too, when it may be told: gives the fields of a list that tell
 * it. Where the user has to be asked first they come later, to `change`.
 */
export function deviceFields(source: Plain | undefined, change: (fields: Plain) => void): Plain {
  if (source?.specialtype !== 'guesslike' || !hasConsent()) return {}
  const { facts } = engine.device
  if (facts.systemType === 'ios') return { deviceValue: facts.deviceId, deviceType: 'IDFA' }

  let fields = {}
  let isAsking = false
  void pelDoisJurisdictionVux('phone-r', (isGranted) => {
    if (!isGranted) return
    fields = { deviceValue: facts.deviceId, deviceType: 'IMEI' }
    if (isAsking) change(fields)
  })
  isAsking = true
  return fields
}
