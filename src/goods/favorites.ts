import { H } from '@/engine/page'
import { pelDoajaxRequestVux, pelDoisLoginOpenVux, type Value } from '@/core'

interface FavoriteGoods {
  goodsId: Value
  /** The letter of the goods' platform. */
  type: string
  supplierid?: Value
  zs_duo_id?: Value
  /** What the page shows now: 1 among the user's favourites. */
  isFavorite?: Value
}

/** Asks whether goods are among the user's favourites: 1 when they are. */
export async function pelDogetFavoriteVux({ goodsId, type }: FavoriteGoods): Promise<number | undefined> {
  return (await pelDoajaxRequestVux('favorite/check', 'GET', { goodsId, type }))?.code
}

/** So long after an answer a further tap counts. */
const rest = 300

let isWaiting = false

/** Puts goods among the user's favourites or takes them out. Gives the new state; nothing when that didn't change. */
export async function pelDosetFavoriteVux({
  goodsId,
  type,
  supplierid = '',
  isFavorite = 0,
  zs_duo_id = '',
}: FavoriteGoods): Promise<0 | 1 | undefined> {
  if (!(await pelDoisLoginOpenVux()) || isWaiting) return
  isWaiting = true
  const fields = { goodsId, type, supplierid, isFavorite, zs_duo_id }
  const reply = await pelDoajaxRequestVux<Value>('favorite/index', 'GET', fields)
  setTimeout(() => (isWaiting = false), reply ? rest : 0)
  if (!reply) return
  H.toast(reply.msg)
  const state = String(reply.data)
  return state === '1' ? 1 : state === '0' ? 0 : undefined
}
