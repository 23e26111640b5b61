import { md5 } from 'js-md5'

/** A folder or file name made from outside data. Ordinary names stay as they are; nothing in one can leave its folder. */
export function safeName(name: string): string {
  return encodeURIComponent(name).replace(/^\.+$/, (dots) => '%2E'.repeat(dots.length))
}

const fileTypes = ['jpg', 'jpeg', 'png', 'mp4', 'webm']

/** The file type of an address, as far as the app keeps such files; anything else is taken for a picture. */
export function fileType(address: string): string {
  const ending = address.split(/[?#]/)[0].split('.').at(-1)!.toLowerCase()
  return fileTypes.includes(ending) ? ending : 'jpg'
}

/** Where the app keeps the copy of a picture. The digest keeps pictures apart whose addresses end alike. */
export function picturePath(address: string): string {
  const name = address
    .split(/[?#]/)[0]
    .split('/')
    .at(-1)!
    .replace(/\.\w+$/, '')
  return `cache/pic/${safeName(name)}-${md5(address).slice(0, 8)}.${fileType(address)}`
}
