import { ask, type Value } from '@/core'
import { engine } from '@/engine/page'

/* By what others buy goods so that the user earns. Nothing comes when the server has none; the user is told why. */

/** The server puts the code of the goods in the place of the words in brackets. */
export const usualComment = 'fu至｛淘口令｝去tao寳抢购'

/** Puts the code into a text; without a text it comes alone. */
const codeFrom = (endpoint: string) => (id: Value, copywriting: string) => {
  const type = engine.device.facts.systemType === 'ios' ? 1 : 0
  return ask<string>(`friend_circle_new/${endpoint}`, { id, copywriting, type })
}

/** For Taobao goods by their own id. */
export const pelDocopyTaoKouLingVux = codeFrom('taoKeys')
/** For the goods of a post, by the id of the post. */
export const pelDocopyTaoKouLingNewVux = codeFrom('taoKeysNew')

/** The link of goods of other platforms. */
export const pelDodownlinkVux = (id: Value, apitype: string, supplierid: Value = '') =>
  ask<string>('friend_circle_new/downLink', { id, apitype, supplierid })

/** Pictures of goods, followed by the posters that the server makes of them for the user. */
export async function pelDocircleGetPosterVux(pictures: string[], goodsid: Value, apitype: string) {
  const posters = await ask<string | string[]>('friend_circle_new/getImage', { goodsid, apitype })
  return posters === undefined ? undefined : [...pictures, ...[posters].flat().filter(Boolean)]
}
