import { engine, H } from '@/engine/page'
import { phoneNow } from './clock'
import { fileType } from './files'
import { pelDoopenLayerLoadingVux } from './layers'

/** The file type in an address, or an empty text. */
function pelDogetFileNameVux(fileName: string): string {
  return /jpg|png|jpeg|mp4|webm/.test(fileName) ? fileName.slice(fileName.lastIndexOf('.') + 1).split('&')[0] : ''
}

const say = (msg: string) => H.toast(msg, 'bottom')
const sayFailure = (msg: string) => H.toast(msg, 'middle', 3000)

const tellStep = (index: number, msg: string) => H.sendEvent('saveImages', { index, msg })

/** Several downloads may run at the same time, so each has a file of its own. */
const ownPath = (type: string, index: number | string = '') => `saved/${phoneNow()}${index}.${fileType(`.${type}`)}`

/** Moves a downloaded file into the album. */
async function moveToAlbum(path: string) {
  const saved = await engine.device.album.save(path)
  engine.device.files.remove(path)
  return saved
}

/**
 * Saves a picture to the album. Returns whether that worked. A toast tells the user. With `index` the picture is
 * one of several: then the event `saveImages` reports each of them, saved or not.
 */
export async function pelDodownloadImageVux(
  imageUrl: string,
  imageType: string,
  msg: string,
  index?: number,
): Promise<boolean> {
  const isStep = index !== undefined
  const end = (isSaved: boolean, tell: () => void) => {
    if (isStep) tellStep(index, isSaved ? msg : `保存失败(${index}/`)
    else tell()
    return isSaved
  }

  if (!imageUrl) return end(false, () => say('保存失败'))
  const file = await engine.device.downloads.start({ url: imageUrl, path: ownPath(imageType, index) })
  if (file.state !== 1) return end(false, () => sayFailure(file.msg))
  const saved = await moveToAlbum(file.path)
  if (saved.ok) return end(true, () => say(msg))
  const isRefused = saved.code === 4 && engine.device.facts.systemType === 'ios'
  if (isStep && isRefused) say('授权失败')
  return end(false, () => say(isRefused ? '授权失败' : '保存失败'))
}

/** Saves a large file, usually a video, while a popup shows the progress. */
export async function pelDodownloadResourceVux(url: string, msg: string) {
  const last = 99
  const report = (percent: number, text = '下载进度') => tellStep(percent, `${text}(${percent}/`)
  const isTold = pelDoopenLayerLoadingVux({ type: 'saveImage', length: 100, title: '加载中...' })

  const file = await engine.device.downloads.start({
    url,
    path: ownPath(pelDogetFileNameVux(url) || 'mp4'),
    // The last percent is for saving it to the album.
    onProgress: (percent) => percent && report(Math.min(percent, last - 1)),
  })
  const saved = file.state === 1 && (await moveToAlbum(file.path)).ok
  report(last, saved ? undefined : '保存失败')
  if (file.state !== 1) sayFailure(file.msg)
  else say(saved ? msg : '保存相册失败')
  await isTold
}
