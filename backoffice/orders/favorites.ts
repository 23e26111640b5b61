import { pageAfter } from '../core/paging.ts'
import { endpoints, forUser, ok, refuse, withLists, type UserCall } from '../endpoints.ts'
import {
  dropFavorite,
  dropFavorites,
  favoritesOf,
  isFavorite,
  saveFavorite,
  type Favorite,
} from '../goods/favorites.ts'
import { own } from '../own.ts'
import { anyCard, anyGoods } from '../wares/any-goods.ts'

/** The tabs of the saved goods, by their codes in calls. `letters` are the platforms and shops whose goods a tab shows. */
const kinds: Record<string, [text: string, letters: string]> = {
  tb: ['淘宝天猫', 'BC'],
  jd: ['京东', 'J'],
  pdd: ['拼多多', 'P'],
  vip: ['唯品会', 'W'],
  mgj: ['蘑菇街', 'M'],
  suning: ['苏宁', 'S'],
  zy: ['自营', 'Z'],
  o2o: ['本地', 'O'],
}

/** The letters of a tab. Older screens send a single letter in place of a code. */
const lettersOf = (type = '') => own(kinds, type)?.[1] ?? type

const isOf = (letters: string) => (one: Favorite) => letters.includes(one.type)

function savedGoods(call: UserCall) {
  const { office, user, fields } = call
  const keyword = (fields.keyword ?? '').trim()
  const cards = favoritesOf(office, user)
    .filter(isOf(lettersOf(fields.type)))
    .flatMap(({ id, type, goodsId }) => {
      const card = anyCard(call, type, goodsId)
      return card?.title.includes(keyword) ? { ...card, list_id: id } : []
    })
  return pageAfter(cards, fields, 5, (card) => card)
}

export const favoriteGoods = endpoints({
  /** The tabs in which the user has goods that are still sold, or all tabs if there are none. */
  'favorite/appType': forUser(({ office, user }) => {
    const saved = favoritesOf(office, user).filter(({ type, goodsId }) => anyGoods(office, type, goodsId))
    const all = Object.entries(kinds)
    const used = all.filter(([, [, letters]]) => saved.some(isOf(letters)))
    const shown = used.length ? used : all
    return ok({ list: shown.map(([, [text]]) => text), type: shown.map(([code]) => code) })
  }),

  'favorite/lists': forUser(savedGoods),
  'favorite/list': forUser(savedGoods),

  /** Removes the goods that are named. "全选" names all that are on show, not those that weren't loaded yet. */
  'favorite/removeAll': withLists(
    ['id'],
    forUser(({ office, user, fields: { id = '', type } }) => {
      const ids = id.split('###')
      const isMeant = (one: Favorite) => ids.includes(one.goodsId) && (!type || isOf(lettersOf(type))(one))
      dropFavorites(office, user, isMeant)
      return ok('', '删除成功')
    }),
  ),

  'favorite/check': ({ office, user, fields: { type = '', goodsId = '' } }) =>
    isFavorite(office, user, type, goodsId) ? ok(1) : refuse('未收藏', 0, 0),

  /** Saves or removes goods. `isFavorite` is what the page shows, so that an outdated page does what its user means. */
  'favorite/index': forUser(({ office, user, fields: { type = '', goodsId = '', isFavorite: shown } }) => {
    const isSaved = isFavorite(office, user, type, goodsId)
    const wanted = shown ? shown !== '1' : !isSaved
    if (wanted && !anyGoods(office, type, goodsId)) return refuse('商品不存在')

    if (wanted) saveFavorite(office, user, type, goodsId)
    else dropFavorite(office, user, type, goodsId)
    return wanted ? ok(1, '收藏成功') : ok(0, '已取消收藏')
  }),
})
