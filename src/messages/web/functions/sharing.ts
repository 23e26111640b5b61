import { build } from '@config'
import { openPage, pelDodownloadImageVux, pelDoisJurisdictionVux, pelDoopenImageVux } from '@/core'
import { openSharePanel, Share } from '@/sharing'
import type { WebFunctions } from '../bridge'
import { text } from './fields'

/** Reads addresses of pictures: a list, or a text with ",#;" between them. If there are none, a sample is returned. */
function pictures(value: unknown): string[] {
  const list = (Array.isArray(value) ? value : text(value).split(',#;')).map((address) => text(address)).filter(Boolean)
  return list.length ? list : [build.samplePicture]
}

const layer = { name: 'layer-share' }

/** Functions that save, show and share pictures and links. */
export const sharing: WebFunctions = {
  async saveMap({ img }) {
    if (await pelDoisJurisdictionVux('storage')) await pelDodownloadImageVux(pictures(img)[0], 'jpg', '保存成功')
  },
  /** Shows the second picture first, as pages send a cover before it. */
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
