import { engine, H } from '@/engine/page'
import { openMomentsHint, pelDosetClipBoardVux, reading, savePictures, toast, type Copied } from '@/core'

/**
 * Milliseconds between the last picture and the popup that leads to WeChat. By then the popup that counts the pictures
 * has closed.
 */
const pause = 3000

/**
 * Moments accepts several pictures only by hand. So the text is copied, the pictures are saved to the album, and then a
 * popup offers to open WeChat.
 */
export async function prepareMoments(pictures: string[], text = '') {
  if (!engine.partners.wechat.installed()) return toast.fail('未安装微信客户端')
  if (!pictures.length) return toast.fail('请选择图片')
  if (text) await copyAlong(text)
  const failures = await savePictures(pictures)
  if (failures === undefined || failures === pictures.length) return
  await reading(pause)
  openMomentsHint(failures ? `${pictures.length - failures}张图片已保存至相册，${failures}张失败` : undefined)
}

/**
 * Copies a text and tells the user so. The toast is at the bottom, as the popup that counts the pictures is in the
 * middle.
 */
export async function copyAlong(text: Copied) {
  const isCopied = await pelDosetClipBoardVux(text)
  if ((await text) !== undefined) H.toast(`复制文案${isCopied ? '成功' : '失败'}`, 'bottom')
}
