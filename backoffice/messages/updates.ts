import { appSettings } from '../core/settings.ts'
import { endpoints, ok, refuse } from '../endpoints.ts'
import { unsavedSlice } from '../office.ts'
import { packagesOf } from './app-package.ts'

appSettings({ set: 1 }, 'push')

/** Where adverts are shown; an empty id means none. */
appSettings(
  {
    iosRewardVideoThirtySecondsId: 'video-30',
    androidRewardVideoThirtySecondsId: 'video-30',
    iosRewardVideoDoubleId: 'video-double',
    androidRewardVideoDoubleId: 'video-double',
    iosHengNativeId: 'native-wide',
    androidHengNativeId: 'native-wide',
  },
  'tencentAds',
)

/** The newest version of the app; none while it is empty. */
export const release = unsavedSlice('release', () => ({ version: '', url: '', content: '' }))

/** Whether version `one` came after `other`, both like "1.0.2". */
function isNewer(one: string, other = '') {
  const [ours, theirs] = [one, other].map((version) => version.split('.').map(Number))
  const part = ours.findIndex((number, index) => number !== (theirs[index] ?? 0))
  return part >= 0 && ours[part] > (theirs[part] ?? 0)
}

export const updates = endpoints({
  'upgrade/index': ({ office, siteUrl, fields }) => {
    const newest = release(office)
    if (!newest.version || !isNewer(newest.version, fields.version)) return refuse('已是最新版本')
    // Type 0: the app loads the package itself.
    return ok({ ...newest, type: '0', ...packagesOf(siteUrl, newest.version) })
  },
})
