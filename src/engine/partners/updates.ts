import type { Ground } from '../phone/world'
import type { Updates } from './types'

/** The newest files of the app come with the next start, so that installing an update is no more than to accept it. */
export const createUpdates = ({ settings, online }: Ground): Updates => ({
  check: async () => ({
    packages: settings.hotUpdate && online() ? [{ extra: settings.hotUpdate, version: settings.appVersion }] : [],
  }),
  async start() {
    if (!online()) return false
    settings.hotUpdate = ''
    return true
  },
})
