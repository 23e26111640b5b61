import { engine, H } from '@/engine/page'
import { oncePerDay, pelDoisJurisdictionVux, phoneNow } from '@/core'

const folder = 'cache/share'
let count = 0

/**
 * Saves a copy of a picture to the app's files, for apps that accept no addresses. Gives `undefined` if the picture
 * can't be loaded.
 */
export async function localPicture(url: string): Promise<string | undefined> {
  // The copies are needed only during a share, so older ones are removed once a day.
  if (oncePerDay('shareCacheTime')) engine.device.files.remove(folder)
  const path = `${folder}/${phoneNow()}-${count++}.jpg`
  const { state } = await engine.device.downloads.start({ url, path })
  return state === 1 ? path : undefined
}

/** Saves copies of several pictures. Gives their paths in the same order, without those that can't be loaded. */
export async function localPictures(urls: string[], onLoaded?: (count: number) => void): Promise<string[]> {
  let loaded = 0
  const paths = await Promise.all(
    urls.map(async (url) => {
      const path = await localPicture(url)
      if (path) onLoaded?.(++loaded)
      return path
    }),
  )
  return paths.filter((path) => path !== undefined)
}

/** Reduces a picture file of the app. Gives `false` if it isn't a picture. */
export async function compress(path: string, width: number): Promise<boolean> {
  const { files } = engine.device
  try {
    const picture = await createImageBitmap(files.blob(path)!, { resizeWidth: width, resizeQuality: 'high' })
    const canvas = new OffscreenCanvas(picture.width, picture.height)
    canvas.getContext('2d')!.drawImage(picture, 0, 0)
    files.write(path, await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.5 }))
    return true
  } catch {
    return false
  }
}

/** The largest thumbnail that other apps accept, in bytes. */
const mostBytes = 31_000

/** Saves a small copy of a picture. It is compressed if the file, or `size`, is larger than other apps accept. */
export async function thumbnail(url: string, width: number, size = 0): Promise<string | undefined> {
  if (!(await pelDoisJurisdictionVux('storage'))) return undefined
  const path = await localPicture(url)
  const bytes = Math.max(size, (path && engine.device.files.blob(path)?.size) || 0)
  if (path && (bytes <= mostBytes || (await compress(path, width)))) return path
  H.toast('图片压缩失败', 'middle', 3000)
}
