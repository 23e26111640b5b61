import { md5 } from 'js-md5'

/**
 * Makes a folder or file name of a text from outside. Ordinary names don't change, and no name can lead out of its
 * folder.
 */
export function safeName(name: string): string {
  return encodeURIComponent(name).replace(/^\.+$/, (dots) => '%2E'.repeat(dots.length))
}

const fileTypes = ['jpg', 'jpeg', 'png', 'mp4', 'webm']

/** The file type in an address. Types that the app doesn't store count as `jpg`. */
export function fileType(address: string): string {
  const ending = address.split(/[?#]/)[0].split('.').at(-1)!.toLowerCase()
  return fileTypes.includes(ending) ? ending : 'jpg'
}

/** The path of the stored copy of a picture. The digest tells pictures apart whose addresses end alike. */
export function picturePath(address: string): string {
  const name = address
    .split(/[?#]/)[0]
    .split('/')
    .at(-1)!
    .replace(/\.\w+$/, '')
  return `cache/pic/${safeName(name)}-${md5(address).slice(0, 8)}.${fileType(address)}`
}
