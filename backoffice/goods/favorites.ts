import type { User } from '../accounts/users.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { anyGoods } from './any-goods.ts'

/** Goods that a user saved. */
export interface Favorite {
  uid: number
  /** The letter of the goods' platform; Z for the self-run mall, O for local shops. */
  type: string
  goodsId: string
  /** Seconds. */
  time: number
}

const favorites = slice('favorites', () => ({ all: [] as Favorite[] }))

const same =
  ({ uid }: User, type: string, goodsId: string) =>
  (one: Favorite) =>
    one.uid === uid && one.type === type && one.goodsId === goodsId

export const isFavorite = (office: Office, user: User | undefined, type: string, goodsId: string) =>
  user !== undefined && favorites(office).all.some(same(user, type, goodsId))

/** The newest first. */
export const favoritesOf = (office: Office, { uid }: User) =>
  favorites(office)
    .all.filter((one) => one.uid === uid)
    .reverse()

const dropFavorite = (office: Office, user: User, type: string, goodsId: string) => {
  const saved = favorites(office)
  saved.all = saved.all.filter((one) => !same(user, type, goodsId)(one))
}

/** Goods that are saved already come to the front. */
export function saveFavorite(office: Office, user: User, type: string, goodsId: string) {
  dropFavorite(office, user, type, goodsId)
  favorites(office).all.push({ uid: user.uid, type, goodsId, time: office.seconds() })
}

export const favoriteGoods = endpoints({
  'favorite/check': ({ office, user, fields: { type = '', goodsId = '' } }) =>
    isFavorite(office, user, type, goodsId) ? ok(1) : refuse('未收藏', 0, 0),

  /** Turns round what the page shows. Two pages that show different things thus can't undo each other. */
  'favorite/index': forUser(({ office, user, fields: { type = '', goodsId = '', isFavorite: shown } }) => {
    const isSaved = isFavorite(office, user, type, goodsId)
    const wanted = shown ? shown !== '1' : !isSaved
    if (wanted && !anyGoods(type, goodsId)) return refuse('商品不存在')

    if (wanted) saveFavorite(office, user, type, goodsId)
    else dropFavorite(office, user, type, goodsId)
    return wanted ? ok(1, '收藏成功') : ok(0, '已取消收藏')
  }),
})
