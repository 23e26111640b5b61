import type { Plain } from '@/engine/page'
import { stored, uid } from './globals'
import { pelDoajaxRequestVux } from './request'
import { setting } from './settings'

/**
 * Adds the user's ids to a link, so that purchases there count for them. An address that is only a number is an
 * activity: the server gives its link. Resolves to `undefined` when there is none.
 */
export async function pelDosetUrlRidVux(address: string): Promise<string | undefined> {
  return /^\d+$/.test(address) ? activityLink(address) : withIds(address)
}

async function activityLink(activeId: string) {
  const reply = await pelDoajaxRequestVux<string>('goods_details/getActiveUrl', 'GET', { activeId })
  return reply && reply.code !== 0 ? `${reply.data}&uid=${uid()}` : undefined
}

/** Adds fields to the query of a link. */
export const withQuery = (link: string, fields: string) => `${link}${link.includes('?') ? '&' : '?'}${fields}`

const withIds = (address: string) =>
  ['uid', 'relationId'].reduce((link, name) => {
    const id = stored(name)
    return id ? withQuery(link, `${name}=${id}`) : link
  }, address)

/** The link of a topic, a web page of the operator. It tells the page who the user is. */
export function topicLink(address: string, param: Plain) {
  const topic = { ...param, uid: uid(), appshareurl: setting().share?.customurl ?? '' }
  return withQuery(address, `param=${encodeURIComponent(JSON.stringify(topic))}`)
}
