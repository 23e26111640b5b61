import { appSettings } from '../core/settings.ts'
import { endpoints, ok, refuse } from '../endpoints.ts'
import { unsavedSlice } from '../office.ts'
import { packagesOf } from './app-package.ts'

appSettings({ set: 1 }, 'push')

/** The ids of the places that show adverts. A place with an empty id shows none. */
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

/** The newest version of the app. While `version` is empty, there is no update. */
export const release = unsavedSlice('release', () => ({ version: '', url: '', content: '' }))

/** Whether version `one`, such as "1.0.2", is newer than `other`. */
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
