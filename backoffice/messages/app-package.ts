import manifest from '../../config/manifest.json' with { type: 'json' }

const folder = 'upload/app'

export const packagePath = `/${folder}/:name{[\\d.]+\\.(apk|plist)}`

/** The addresses of the app packages of a version, by system. */
export const packagesOf = (siteUrl: string, version: string) => ({
  android: `${siteUrl}${folder}/${version}.apk`,
  ios: `${siteUrl}${folder}/${version}.plist`,
})

/** Used in place of a package. It has the facts that a phone checks, and is so large that the download takes a moment. */
export const appPackage = (version: string) =>
  JSON.stringify({ id: manifest.appId, signer: manifest.signer, version }).padEnd(4_000_000)
