import { openPage, pelDocopyVux, pelDohasAccreditVux, pelDoisLoginOpenVux, toast, uid } from '@/core'
import { pelDorobotshowshareVux } from '@/robot'
import { copyAlong } from '../moments'
import { openSharePanel } from '../panel'
import {
  pelDocircleGetPosterVux,
  pelDocopyTaoKouLingNewVux,
  pelDocopyTaoKouLingVux,
  pelDodownlinkVux,
  usualComment,
} from './codes'
import { hasCode, typeOf, type Material } from './item'
import { save } from './saving'
import { asMarkup, cardText, linkLine, postText } from './texts'

/* What can be done with a post about one goods. */

/** By what friends buy the goods. */
const way = async (post: Material) =>
  (post.url ||= await (hasCode(post)
    ? pelDocopyTaoKouLingVux(post.goods_id, usualComment)
    : pelDodownlinkVux(post.goods_id, typeOf(post))))

const comment = async (post: Material) =>
  (post.taocomtent ||= await pelDocopyTaoKouLingNewVux(post.id, post.comment || usualComment))

const code = async (post: Material) => (post.taokeys ||= await pelDocopyTaoKouLingNewVux(post.id, ''))

const withPosters = (post: Material) => pelDocircleGetPosterVux(post.goods_image, post.goods_id, typeOf(post))

export const copyWay = (post: Material) => pelDocopyVux(hasCode(post) ? code(post) : way(post), '', true)

export const copyComment = (post: Material) => pelDocopyVux(comment(post), '', true)

/** Copies the text and puts the pictures into the album. */
export async function savePost(post: Material) {
  const ready = Promise.resolve(hasCode(post) || way(post))
  await copyAlong(ready.then((way) => (way ? cardText(post) : undefined)))
  if (!(await ready)) return
  const pictures = await withPosters(post)
  if (pictures) await save(pictures)
}

export async function share(post: Material) {
  if (!(await pelDoisLoginOpenVux())) return
  const loading = toast.loading('加载中...')
  const url = await way(post)
  const images = url && (await withPosters(post))
  loading.close()
  if (!images) return
  const text = hasCode(post) ? `${postText(post)}\n${url}` : cardText(post)
  openSharePanel({ content: asMarkup(text), images })
}

/** Lets the robot post it to WeChat groups or Moments. */
export async function sendByRobot(post: Material) {
  const isCode = hasCode(post)
  const found = await (isCode ? comment(post) : way(post))
  if (!found) return
  const key = `${post.goods_id}${typeOf(post)}${uid()}robotlimit`
  await pelDorobotshowshareVux(post.goods_image, postText(post), isCode ? found : linkLine(found), '', key)
}

/** Opens the page on which the goods of a post are shared to earn. */
export async function goodsShare(post: Material) {
  if (!(await (hasCode(post) ? pelDohasAccreditVux() : pelDoisLoginOpenVux()))) return
  const { goods_id: id, commission, video_url: video } = post
  openPage('goods/goods-share', { id, commission, video, type: typeOf(post), goods: post }, { reload: true })
}
