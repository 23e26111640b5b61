import { endpoints, ok } from '../endpoints.ts'
import { unsavedSlice, type Office } from '../office.ts'
import { build } from './signature.ts'

type Fields = Record<string, unknown>

const declared: Record<string, unknown> = {}

const current = unsavedSlice('settings', () => structuredClone(declared))

/**
 * Declares settings that the app loads when it starts, and returns a function that reads them. With a `group` they are in
 * the record of this name. Several folders may add to one group.
 *
 *     const smallShop = appSettings({ shop_suo: 1, level: 1 }, 'xiaodian')
 *     if (smallShop(office).shop_suo) …
 */
export function appSettings<T extends Fields>(settings: T, group?: string) {
  const target = group ? ((declared[group] ??= {}) as Fields) : declared
  const taken = Object.keys(settings).find((name) => name in target)
  if (taken) throw new Error(`Two settings are called ${taken}`)
  Object.assign(target, settings)
  return (office: Office) => (group ? current(office)[group] : current(office)) as T
}

/** Settings of the whole app. */
export const base = appSettings(
  {
    name: '小鹿返利',
    copyright_name: '小鹿返利',
    /** The iOS version under review, for which earnings and outside logins are hidden. */
    ios_version: '',
    firewall_value: build.firewallToken,
    /** 1: show a stored reply first and refresh it in the background. */
    appcache: 1,
  },
  'base',
)

appSettings({
  /** 1: a user has one grade; 0: an agent type and a level within it. */
  commission_mode: 1,
})

export const settingsOfApp = endpoints({
  /** The app expects the group `marketing` beside the other settings. */
  'app_setting/appSetting': ({ office }) => {
    const { marketing = {}, ...setting } = current(office)
    return ok({ setting, marketing })
  },
})
