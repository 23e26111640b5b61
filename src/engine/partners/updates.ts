import type { PhoneContext } from '../phone/world'
import type { UpdateReport, Updates } from './types'

const stepTime = 60

/** The next start loads the newest files of the app anyway. So installing an update only shows its progress. */
export const createUpdates = ({ settings, online }: PhoneContext): Updates => ({
  check: async () => ({
    packages: settings.hotUpdate && online() ? [{ extra: settings.hotUpdate, version: settings.appVersion }] : [],
  }),
  async start(onReport) {
    for (const state of [0, 1, 2] satisfies UpdateReport['state'][]) {
      for (let progress = 0; progress <= 100; progress += 10) {
        if (!online()) return false
        onReport?.({ state, total: 1, current: 1, progress })
        await new Promise((next) => setTimeout(next, stepTime))
      }
    }
    settings.hotUpdate = ''
    return true
  },
})
