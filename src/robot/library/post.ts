import { manifest } from '@config'
import { openPage, uid } from '@/core'
import {
  hasCode,
  linkLine,
  pelDocopyTaoKouLingNewVux,
  pelDodownlinkVux,
  postText,
  typeOf,
  usualComment,
  type Material,
} from '@/sharing'
import type { PreviewedPost } from '../preview/param'
import { requireRobot, pelDorobotshowshareVux } from '../client'

/** The name and the picture that posts and previews show as the sender. */
export const robot = { name: manifest.name, avatar: '/image/art/robot.webp' }

export const openCircleDetails = (post: PreviewedPost) =>
  openPage('robot/robot-circle-details-win', { ...post }, { background: '#f5f5f5', reload: true })

export async function openShopcar() {
  if (await requireRobot('account')) openPage('robot/robot-circle-shopcar')
}

/** The text with which friends buy the goods: a sentence with a code, or a link. */
async function keysLinkOf(post: Material, template: string) {
  if (hasCode(post)) return (post.taocomtent ||= await pelDocopyTaoKouLingNewVux(post.id, template))
  const link = post.url || (await pelDodownlinkVux(post.goods_id, typeOf(post)))
  return link && (post.url ? link : linkLine(link))
}

/** Lets the robot post to the account's Moments at once. */
export async function showshare(post: Material, template = post.comment || usualComment) {
  const text = await keysLinkOf(post, template)
  if (!text) return
  const key = `${post.goods_id}${typeOf(post)}${uid()}robotlimit`
  await pelDorobotshowshareVux(post.goods_image, postText(post), text, 'circle', key)
}
