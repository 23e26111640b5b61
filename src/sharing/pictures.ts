import { engine, H } from '@/engine/page'
import { oncePerDay, pelDoisJurisdictionVux, phoneNow } from '@/core'

const folder = 'cache/share'
let count = 0

/** A copy of a picture among the app's files, for apps that take no addresses; nothing when it can't be loaded. */
export async function localPicture(url: string): Promise<string | undefined> {
  // Nobody needs it after the share.
  if (oncePerDay('shareCacheTime')) engine.device.files.remove(folder)
  const path = `${folder}/${phoneNow()}-${count++}.jpg`
  const { state } = await engine.device.downloads.start({ url, path })
  return state === 1 ? path : undefined
}

/** The same for several at once, in their order. Those that can't be loaded are missing. */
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

/** Makes a picture of the app's files smaller. False when it is none. */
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

/** Other apps refuse a thumbnail of more bytes. */
const mostBytes = 31_000

/** A small local copy of a picture. `size` stands for the size of the file where that isn't to decide. */
export async function thumbnail(url: string, width: number, size = 0): Promise<string | undefined> {
  if (!(await pelDoisJurisdictionVux('storage'))) return undefined
  const path = await localPicture(url)
  const bytes = Math.max(size, (path && engine.device.files.blob(path)?.size) || 0)
  if (path && (bytes <= mostBytes || (await compress(path, width)))) return path
  H.toast('图片压缩失败', 'middle', 3000)
}
