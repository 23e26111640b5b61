import type { Plain } from '../contract'
import type { PhoneContext } from '../phone/world'
import type { Notices, Permissions, Sounds } from './types'

export function createNotices(
  { chrome, settings, emit }: PhoneContext,
  sounds: Sounds,
  permissions: Permissions,
): Notices {
  const enabled = () => settings.permissions.notification === 'granted'
  let unread: Plain | undefined

  function tap(extra: Plain = {}) {
    if (!emit('noticeclicked', extra)) unread = extra
  }

  return {
    enabled,
    show({ title, content, extra, sound }) {
      if (!enabled()) return
      if (sound) sounds.play(sound)
      if (title || content) chrome.notice({ title, content, onTap: () => tap(extra) })
    },
    tapped() {
      const extra = unread
      unread = undefined
      return extra
    },
    setBadge(count) {
      settings.badge = count
      void (count ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.())?.catch(() => undefined)
    },
    openSettings: () => void permissions.openSettings('notification'),
  }
}
