import { engine, H } from '@/engine/page'
import { fileType } from './files'
import { pelDoopenLayerLoadingVux } from './layers'

const known = /.(jpg|png|jpeg|mp4)/

/** The file type that an address names, or the empty text. */
export function pelDogetFileNameVux(fileName: string): string {
  return known.test(fileName) ? fileName.slice(fileName.lastIndexOf('.') + 1).split('&')[0] : ''
}

const say = (msg: string) => engine.toast({ msg, duration: 2000, location: 'bottom' })
const sayFailure = (msg: string) => engine.toast({ msg, duration: 3000, location: 'middle' })

/** Names never meet: several saves may run at the same time. */
const ownPath = (type: string, index: number | string = '') => `saved/${Date.now()}${index}.${fileType(`.${type}`)}`

/**
 * Saves one picture to the album. A single one ends in a toast; with `index` it is a step of several, and each step is
 * reported once, whether it went well or not.
 */
export async function pelDodownloadImageVux(imageUrl: string, imageType: string, msg: string, index?: number) {
  const isStep = index !== undefined
  const report = (text: string) => H.sendEvent('saveImages', { index, msg: text })
  const fail = (tell: () => void) => (isStep ? report(`保存失败(${index}/`) : tell())

  if (!imageUrl) return void setTimeout(() => fail(() => say('保存失败')), 1000)
  const file = await engine.device.downloads.start({ url: imageUrl, path: ownPath(imageType, index), reuse: true })
  if (file.state !== 1) return fail(() => sayFailure(file.msg))
  const saved = await engine.device.album.save(file.path)
  if (saved.ok) return isStep ? report(msg) : say(msg)
  const isRefused = saved.code === 4 && engine.device.facts.systemType === 'ios'
  if (isRefused) say('授权失败')
  if (isStep || !isRefused) fail(() => say('保存失败'))
}

/** Saves one large file, a video as a rule, while a popup shows how far it is. */
export async function pelDodownloadResourceVux(
  url: string,
  msg: string,
  index?: number | string,
  filename = pelDogetFileNameVux(url),
  callback?: () => void,
) {
  const last = 99
  const report = (percent: number, text = '下载进度') =>
    H.sendEvent('saveImages', { index: percent, msg: `${text}(${percent}/` })
  pelDoopenLayerLoadingVux({ type: 'saveImage', length: 100, title: '加载中...' })

  const file = await engine.device.downloads.start({
    url,
    path: ownPath(filename, index),
    // The last step belongs to the album.
    onProgress: (percent) => percent && report(Math.min(percent, last - 1)),
  })
  const saved = file.state === 1 && (await engine.device.album.save(file.path)).ok
  report(last, saved ? undefined : '保存失败')
  if (file.state !== 1) return sayFailure(file.msg)
  say(saved ? msg : '保存相册失败')
  if (saved) callback?.()
}
