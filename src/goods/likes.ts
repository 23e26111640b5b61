import { textStore } from '@/engine/page'
import type { Value } from '@/core'

/* The short videos that were liked on this phone, by any user. The ids are stored between bars, as in |12|34|. */

const key = '__douhuo__'

const likes = () => textStore.get(key) || '|'

/** 1 if the video is liked. */
export const pelDogetLikeVux = (id: Value): 0 | 1 => (likes().includes(`|${id}|`) ? 1 : 0)

/** Likes the video, or removes the like. Gives the new state. */
export function pelDosetLikeVux(id: Value): 0 | 1 {
  const isLiked = pelDogetLikeVux(id) === 1
  textStore.set(key, isLiked ? likes().replace(`|${id}|`, '|') : `${likes()}${id}|`)
  return pelDogetLikeVux(id)
}
