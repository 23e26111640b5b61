import { shareSuccess } from './apps'
import { inShareImages, inShareImg, inShareText, oneImage, oneText, shareActionImg } from './channels'
import { imgTailor, programgoodsWX, programWX, shareApplet } from './mini-program'
import { QQPlus, wechat, weibo, type QqTarget } from './sdk'

/**
 * Everything that leaves the app for WeChat, QQ or Weibo. It knows which app a channel needs, which pictures have to be
 * files first, what the user reads in the end, and when a share earns points. Each promise settles when the user is back.
 */
export const Share = {
  inShareImages,
  inShareImg,
  shareActionImg,
  shareSuccess,
  inShareText,
  /** A share through QQ that fulfils no task. */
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
