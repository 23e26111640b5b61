import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'

/** Goods that a user saved. */
export interface Favorite {
  id: number
  uid: number
  /** The letter of the goods' platform; Z for the self-run mall, O for local shops. */
  type: string
  goodsId: string
  /** Seconds. */
  time: number
}

const favorites = slice('favorites', () => ({ all: [] as Favorite[], lastId: 0 }))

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

export const dropFavorite = (office: Office, user: User, type: string, goodsId: string) => {
  const saved = favorites(office)
  saved.all = saved.all.filter((one) => !same(user, type, goodsId)(one))
}

/** Goods that are saved already come to the front. */
export function saveFavorite(office: Office, user: User, type: string, goodsId: string) {
  dropFavorite(office, user, type, goodsId)
  const saved = favorites(office)
  saved.all.push({ id: ++saved.lastId, uid: user.uid, type, goodsId, time: office.seconds() })
}

/** Removes the user's favourites for which `isMeant` is true. */
export function dropFavorites(office: Office, { uid }: User, isMeant: (one: Favorite) => boolean) {
  const saved = favorites(office)
  saved.all = saved.all.filter((one) => one.uid !== uid || !isMeant(one))
}
