import { H } from '@/engine/page'
import { callServer, pelDoajaxRequestVux, pelDoisLoginOpenVux, type Value } from '@/core'
import { secondTap, useSubmit } from '@/kit'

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

/** Puts goods among the user's favourites or takes them out. Gives the new state; nothing when that didn't change. */
export const { submit: pelDosetFavoriteVux } = useSubmit(async (goods: FavoriteGoods): Promise<0 | 1 | undefined> => {
  if (!(await pelDoisLoginOpenVux())) return
  const { goodsId, type, supplierid = '', isFavorite = 0, zs_duo_id = '' } = goods
  const fields = { goodsId, type, supplierid, isFavorite, zs_duo_id }
  const reply = await callServer<Value>('favorite/index', fields, 'GET')
  if (!reply) return
  H.toast(reply.msg)
  if (!['0', '1'].includes(String(reply.data))) return
  const value = Number(reply.data) as 0 | 1
  H.sendEvent('favoriteChange', { value, goodsId: String(goodsId) })
  return value
}, secondTap)
