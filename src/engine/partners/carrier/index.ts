import type { PhoneContext } from '../../phone/world'
import type { PartnerServer } from '../server'
import type { Carrier } from '../types'
import CarrierPage from './CarrierPage.vue'

type Choice = { outcome: 'agreed' } | { outcome: 'back' } | { outcome: 'other'; id: string }

const ready = { code: 1022 }
const failed = { code: 1023 }

export function createCarrier({ chrome, settings, online }: PhoneContext, server: PartnerServer): Carrier {
  let hasApp = false
  let isOpen = false
  const hasNumber = () => hasApp && online() && settings.carrier !== '' && settings.mobile !== ''

  return {
    async init(appId) {
      hasApp = appId !== ''
      return hasApp ? ready : failed
    },
    prefetch: async () => (hasNumber() ? ready : failed),

    async open({ otherWays = [] }) {
      if (!hasNumber()) return { outcome: 'failed', code: failed.code }
      const { carrier, mobile, login } = settings
      isOpen = true
      const choice: Choice =
        login === 'ask'
          ? await chrome.present<Choice>(CarrierPage, { carrier, mobile, otherWays }, { outcome: 'back' })
          : { outcome: login === 'agreed' ? 'agreed' : 'back' }
      isOpen = false
      if (choice.outcome !== 'agreed') return choice
      try {
        return { outcome: 'token', ...(await server.post<{ token: string }>('carrier', { mobile })) }
      } catch {
        return { outcome: 'failed', code: failed.code }
      }
    },

    close() {
      if (isOpen) chrome.back()
    },
  }
}
