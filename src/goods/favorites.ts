import { H } from '@/engine/page'
import { callServer, pelDoajaxRequestVux, pelDoisLoginOpenVux, type Value } from '@/core'
import { secondTap, useSubmit } from '@/kit'

interface FavoriteGoods {
  goodsId: Value
  /** The letter that stands for the platform, such as `J` for JD. */
  type: string
  supplierid?: Value
  zs_duo_id?: Value
  /** The state that the page shows: 1 if the goods are a favourite. */
  isFavorite?: Value
}

/** Asks whether the goods are a favourite of the user. Gives 1 if so. */
export async function pelDogetFavoriteVux({ goodsId, type }: FavoriteGoods): Promise<number | undefined> {
  return (await pelDoajaxRequestVux('favorite/check', 'GET', { goodsId, type }))?.code
}

/** Adds the goods to the favourites or removes them. Gives the new state, or `undefined` if it didn't change. */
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
