import { H } from '@/engine/page'
import { wholeAddress } from './addresses'
import { pelDodownloadImageVux } from './downloads'
import { openPage } from './open'
import { pelDoisJurisdictionVux } from './permissions'

/* The viewer for pictures in full size, a popup over the window. */

const frame = 'frame-openImage-top'

/** Opens the viewer. `images` is a list of addresses, or a text with ",#;" between them. */
export function pelDoopenImageVux(images: string[] | string, index?: number) {
  const list = (typeof images === 'string' ? images.split(',#;') : images).map(wholeAddress)
  openPage('layer/openImage', { images: list, index }, { name: frame })
}

export const pelDoimageCloseVux = () => H.closeFrame(frame)

/** Saves a picture to the album. */
export async function pelDoimgloadVux(address: string) {
  if (await pelDoisJurisdictionVux('storage')) await pelDodownloadImageVux(address, 'jpg', '下载图片成功')
}
