import type { Plain } from '@/engine/page'
import { stored, uid } from './globals'
import { pelDoajaxRequestVux } from './request'
import { setting } from './settings'

/**
 * Adds the user's ids to a link, so that what they buy there counts for them. An activity, told by its number, becomes
 * its link first; without one there is no answer.
 */
export async function pelDosetUrlRidVux(address: string): Promise<string | undefined> {
  return /^\d+$/.test(address) ? activityLink(address) : withIds(address)
}

async function activityLink(activeId: string) {
  const reply = await pelDoajaxRequestVux<string>('goods_details/getActiveUrl', 'GET', { activeId })
  return reply && reply.code !== 0 ? `${reply.data}&uid=${uid()}` : undefined
}

/** A link with further fields in its query. */
export const withQuery = (link: string, fields: string) => `${link}${link.includes('?') ? '&' : '?'}${fields}`

const withIds = (address: string) =>
  ['uid', 'relationId'].reduce((link, name) => {
    const id = stored(name)
    return id ? withQuery(link, `${name}=${id}`) : link
  }, address)

/** The link of a topic: a web page of the operator's own, which learns who looks at it. */
export function topicLink(address: string, param: Plain) {
  const topic = { ...param, uid: uid(), appshareurl: setting().share?.customurl ?? '' }
  return withQuery(address, `param=${encodeURIComponent(JSON.stringify(topic))}`)
}
