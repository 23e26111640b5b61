import { ask, type Value } from '@/core'
import { engine } from '@/engine/page'

/* Loads the codes and links with which other people buy goods so that the user earns. If the server refuses, a toast
   tells the user why, and the result is `undefined`. */

/** The server replaces the words in brackets by the code of the goods. */
export const usualComment = 'fu至｛淘口令｝去tao寳抢购'

/** Asks the server to put the code into a text. With an empty text it gives the code alone. */
const codeFrom = (endpoint: string) => (id: Value, copywriting: string) => {
  const type = engine.device.facts.systemType === 'ios' ? 1 : 0
  return ask<string>(`friend_circle_new/${endpoint}`, { id, copywriting, type })
}

/** Takes the id of Taobao goods. */
export const pelDocopyTaoKouLingVux = codeFrom('taoKeys')
/** Takes the id of a post about the goods. */
export const pelDocopyTaoKouLingNewVux = codeFrom('taoKeysNew')

/** Loads the link for goods of other platforms. */
export const pelDodownlinkVux = (id: Value, apitype: string, supplierid: Value = '') =>
  ask<string>('friend_circle_new/downLink', { id, apitype, supplierid })

/** Gives the pictures, followed by the posters that the server creates for the goods and the user. */
export async function pelDocircleGetPosterVux(pictures: string[], goodsid: Value, apitype: string) {
  const posters = await ask<string | string[]>('friend_circle_new/getImage', { goodsid, apitype })
  return posters === undefined ? undefined : [...pictures, ...[posters].flat().filter(Boolean)]
}
