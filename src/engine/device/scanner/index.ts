import type { PhoneContext } from '../../phone/world'
import { isAllowed } from '../permissions'
import type { Permissions, Scan, Scanner } from '../types'
import ScannerView from './ScannerView.vue'

export function createScanner({ chrome, settings }: PhoneContext, permissions: Permissions): Scanner {
  return {
    async open() {
      if (!(await isAllowed(permissions, 'camera'))) return { eventType: 'cameraError' }
      if (settings.scan === 'success') return { eventType: 'success', content: settings.code }
      if (settings.scan !== 'ask') return { eventType: settings.scan }
      return chrome.present<Scan>(ScannerView, { code: settings.code }, { eventType: 'cancel' })
    },
  }
}
