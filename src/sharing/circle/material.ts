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

/* The actions of a post about one product. */

/** The text with which friends buy the goods: a link, or for Taobao goods a sentence with a code. */
const urlOf = async (post: Material) =>
  (post.url ||= await (hasCode(post)
    ? pelDocopyTaoKouLingVux(post.goods_id, usualComment)
    : pelDodownlinkVux(post.goods_id, typeOf(post))))

const commentOf = async (post: Material) =>
  (post.taocomtent ||= await pelDocopyTaoKouLingNewVux(post.id, post.comment || usualComment))

const codeOf = async (post: Material) => (post.taokeys ||= await pelDocopyTaoKouLingNewVux(post.id, ''))

const withPosters = (post: Material) => pelDocircleGetPosterVux(post.goods_image, post.goods_id, typeOf(post))

export const copyKeysLink = (post: Material) => pelDocopyVux(hasCode(post) ? codeOf(post) : urlOf(post), '', true)

export const copyComment = (post: Material) => pelDocopyVux(commentOf(post), '', true)

/** Copies the text and saves the pictures to the album. */
export async function savePost(post: Material) {
  const ready = Promise.resolve(hasCode(post) || urlOf(post))
  await copyAlong(ready.then((url) => (url ? cardText(post) : undefined)))
  if (!(await ready)) return
  const pictures = await withPosters(post)
  if (pictures) await save(pictures)
}

export async function share(post: Material) {
  if (!(await pelDoisLoginOpenVux())) return
  const loading = toast.loading('加载中...')
  const url = await urlOf(post)
  const images = url && (await withPosters(post))
  loading.close()
  if (!images) return
  const text = hasCode(post) ? `${postText(post)}\n${url}` : cardText(post)
  openSharePanel({ content: asMarkup(text), images })
}

/** Lets the robot post it to WeChat groups or to Moments. */
export async function sendByRobot(post: Material) {
  const isCode = hasCode(post)
  const keysLink = await (isCode ? commentOf(post) : urlOf(post))
  if (!keysLink) return
  const key = `${post.goods_id}${typeOf(post)}${uid()}robotlimit`
  await pelDorobotshowshareVux(post.goods_image, postText(post), isCode ? keysLink : linkLine(keysLink), '', key)
}

/** Opens the page on which the user shares the goods of a post. */
export async function goodsShare(post: Material) {
  if (!(await (hasCode(post) ? pelDohasAccreditVux() : pelDoisLoginOpenVux()))) return
  const { goods_id: id, commission, video_url: video } = post
  openPage('goods/goods-share', { id, commission, video, type: typeOf(post), goods: post }, { reload: true })
}
