import manifest from '../../config/manifest.json' with { type: 'json' }

const folder = 'upload/app'

export const packagePath = `/${folder}/:name{[\\d.]+\\.(apk|plist)}`

/** Where the packages of a version lie, by system. */
export const packagesOf = (siteUrl: string, version: string) => ({
  android: `${siteUrl}${folder}/${version}.apk`,
  ios: `${siteUrl}${folder}/${version}.plist`,
})

/** Stands in for a package: what a phone reads of one, and large enough to take a moment. */
export const appPackage = (version: string) =>
  JSON.stringify({ id: manifest.appId, signer: manifest.signer, version }).padEnd(4_000_000)
