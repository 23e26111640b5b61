import { shareSuccess } from './apps'
import { inShareImages, inShareImg, inShareText, oneImage, oneText, shareActionImg } from './channels'
import { imgTailor, programgoodsWX, programWX, shareApplet } from './mini-program'
import { QQPlus, wechat, weibo, type QqTarget } from './sdk'

/**
 * All functions that share something to WeChat, QQ or Weibo. They check that the app is installed, save pictures to
 * files where the app needs that, show the outcome to the user, and report the share to the task centre. Each promise
 * settles when the user has returned.
 */
export const Share = {
  inShareImages,
  inShareImg,
  shareActionImg,
  shareSuccess,
  inShareText,
  /** Shares through QQ without a task. */
  qq: (target: QqTarget, kind: string, title?: string, text?: string, url?: string, img?: string) =>
    QQPlus(target, kind, title, text, url, img),
  QQPlus,
  wechat,
  programWX,
  programgoodsWX,
  imgTailor,
  shareApplet,
  weibo,
  oneImage,
  oneText,
}
