import { buyGoods } from '@/goods'
import { pelDocopyVux, toast, uid, type Value } from '@/core'
import { pelDorobotshowshareVux } from '@/robot'
import { pelDocopyTaoKouLingVux, pelDodownlinkVux, usualComment } from './codes'
import type { DealsPost } from './item'
import { linkLine, dealsText } from './texts'

/* The actions of a `DealsPost`. */

async function keysLinkOf(type: string, id: Value, supplierId: Value) {
  if (type === 'tb') return pelDocopyTaoKouLingVux(id, usualComment)
  const link = await pelDodownlinkVux(id, type, supplierId)
  return link && linkLine(link)
}

/** The links or codes of the goods in all lines. `undefined` if one of them can't be loaded. */
async function keysLinksOf(post: DealsPost): Promise<string | undefined> {
  if (post.keysLink !== undefined) return post.keysLink
  const loading = toast.loading('加载中...')
  const lines = post.content.filter(({ id }) => id)
  const found = await Promise.all(lines.map(({ id, supplierId }) => keysLinkOf(post.shop_type, id, supplierId)))
  loading.close()
  if (found.every((keysLink) => keysLink)) return (post.keysLink = found.map((keysLink) => `${keysLink}\n`).join(''))
}

async function fullText(post: DealsPost) {
  const links = await keysLinksOf(post)
  return links === undefined ? undefined : `${dealsText(post)}\n${links}`.trim()
}

export const copyDeals = (post: DealsPost) => pelDocopyVux(fullText(post), '', true)

/** Opens the goods of a line on the platform that sells them. */
export function pelDobuyCircleGodosVux(type: string, id: Value, supplierid: Value = '') {
  const window = { title: '购买商品', ispddDetail: false }
  return buyGoods({ card: { type, id, supplierid }, goods: {}, commission: 0, window })
}

/** Lets the robot send the post to WeChat groups or to Moments. */
export async function sendDealsByRobot(post: DealsPost) {
  const links = await keysLinksOf(post)
  const key = `${JSON.stringify(post.content)}${post.shop_type}${uid()}robotlimit`
  if (links !== undefined) await pelDorobotshowshareVux(post.img, dealsText(post), links, '', key)
}
