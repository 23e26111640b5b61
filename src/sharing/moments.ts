import { engine, H } from '@/engine/page'
import { openMomentsHint, pelDosetClipBoardVux, reading, savePictures, toast, type Copied } from '@/core'

/** So long after the last picture the user is led on: by then the popup that counts them has gone. */
const rest = 3000

/**
 * Moments takes several pictures only by hand. So the text goes to the clipboard and the pictures into the album, and
 * then a popup leads to WeChat.
 */
export async function prepareMoments(pictures: string[], text = '') {
  if (!engine.partners.wechat.installed()) return toast.fail('未安装微信客户端')
  if (!pictures.length) return toast.fail('请选择图片')
  if (text) await copyAlong(text)
  const failures = await savePictures(pictures)
  if (failures === undefined || failures === pictures.length) return
  await reading(rest)
  openMomentsHint(failures ? `${pictures.length - failures}张图片已保存至相册，${failures}张失败` : undefined)
}

/** Told at the lower edge: the middle belongs to what counts the pictures. */
export async function copyAlong(text: Copied) {
  const isCopied = await pelDosetClipBoardVux(text)
  if ((await text) !== undefined) H.toast(`复制文案${isCopied ? '成功' : '失败'}`, 'bottom')
}
