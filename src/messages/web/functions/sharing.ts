import { build } from '@config'
import { openPage, pelDodownloadImageVux, pelDoisJurisdictionVux, pelDoopenImageVux } from '@/core'
import { openSharePanel, Share } from '@/sharing'
import type { WebFunctions } from '../bridge'
import { text } from './fields'

/** Addresses as a list, or as one text in which ",#;" stands between them. */
function pictures(value: unknown): string[] {
  const list = (Array.isArray(value) ? value : text(value).split(',#;')).map((address) => text(address)).filter(Boolean)
  return list.length ? list : [build.samplePicture]
}

const layer = { name: 'layer-share' }

/** Pictures, and what leaves the app. */
export const sharing: WebFunctions = {
  async saveMap({ img }) {
    if (await pelDoisJurisdictionVux('storage')) await pelDodownloadImageVux(pictures(img)[0], 'jpg', '保存成功')
  },
  /** Pages put the picture that counts second, after the cover. */
  previewMap({ img }) {
    const list = pictures(img)
    pelDoopenImageVux(list, Math.min(1, list.length - 1))
  },
  webShareImg: ({ type, img }) => Share.oneImage(text(type), text(img)),
  ShareFriend: ({ img }) => openSharePanel({ images: pictures(img) }, layer),
  pullShare({ promptext, ...card }) {
    const { title, text: about, url, img } = card
    const shareurldata = { title: text(title), text: text(about), url: text(url), img: text(img) }
    openSharePanel({ isshareurl: true, promptext: text(promptext, ' '), shareurldata }, layer)
  },
  likeShare: ({ url }) => openPage('layer/special-share', { img: text(url) }, { ...layer, reload: true }),
}
