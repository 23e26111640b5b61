import { ask, pelDocopyVux, pelDogoodsdetailsVux, pelDoisLoginOpenVux, type Value } from '@/core'
import { engine } from '@/engine/page'
import { HTMLDecode, plainText } from '@/kit'
import { save } from '../circle/saving'
import { openSharePanel } from '../panel'
import { typeOf, type ClassicCircleItem } from './item'

/* The actions of a post of the older circle. `goodsId` is the id of its goods, `sortType` the number of its tab. */

/** Opens the goods of a post. Their picture is the first one of the post. */
export const open = (post: ClassicCircleItem, goodsId: Value) =>
  pelDogoodsdetailsVux(typeOf(post), { ...post, img: post.img[0] }, goodsId)

/** Saves the pictures of a post, and the posters that the server creates for its goods. */
export async function pelDodownCodeImageVux({ img, pid: type }: ClassicCircleItem, goodsid: Value, cid: Value) {
  const fields = { cid, goodsid, type }
  const posters = await ask<{ url: string | string[] }>('friend_circle/getImage', fields)
  if (posters) await save([...img, ...[posters.url].flat().filter(Boolean)])
}

export const copyText = ({ copywriting }: ClassicCircleItem) =>
  pelDocopyVux(plainText(copywriting, { keepLines: true }).trim(), '文案')

/** Copies a comment with the code of the goods in it, or the code alone. */
export async function pelDocopyTaoKouLingVux(id: Value, comment = '') {
  const type = engine.device.facts.systemType === 'ios' ? 1 : 0
  const fields = { id, copywriting: HTMLDecode(comment), type }
  await pelDocopyVux(ask<string>('friend_circle/taoKeys', fields), comment ? '推荐语' : '口令')
}

/**
 * Opens the share panel. Posts of the second tab are about the app, so the panel adds no posters of goods (`material`).
 */
export async function share(post: ClassicCircleItem, sortType: Value) {
  if (!(await pelDoisLoginOpenVux())) return
  openSharePanel({ content: post.copywriting, list: { ...post, sortType }, material: Number(sortType) === 2 })
}
