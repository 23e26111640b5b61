import { textStore } from '@/engine/page'
import type { Value } from '@/core'

/* Which short videos are liked on this phone, by whomever: ids between bars, as in |12|34|. */

const key = '__douhuo__'

const likes = () => textStore.get(key) || '|'

/** 1 when it is liked. */
export const pelDogetLikeVux = (id: Value): 0 | 1 => (likes().includes(`|${id}|`) ? 1 : 0)

/** Likes it or takes the like back, and gives the new state. */
export function pelDosetLikeVux(id: Value): 0 | 1 {
  const isLiked = pelDogetLikeVux(id) === 1
  textStore.set(key, isLiked ? likes().replace(`|${id}|`, '|') : `${likes()}${id}|`)
  return pelDogetLikeVux(id)
}
