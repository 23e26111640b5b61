import { pageAfter } from '../core/paging.ts'
import { credit } from '../core/tasks.ts'
import { endpoints, forUser, ok, refuse, withLists } from '../endpoints.ts'
import { footprints, footprintsOf, type Footprint } from '../goods/footprints.ts'
import { anyCard, anyGoods } from '../wares/any-goods.ts'

/** Footprints per user. Older ones are removed. */
const mostKept = 500
/** Limits the ids of suppliers and promotions, which come from the app. */
const short = (text = '') => text.slice(0, 64)

/** The id of a footprint in calls. A user has one for each goods. */
const nameOf = ({ type, goodsId }: Footprint) => type + goodsId

const dayOf = (seconds: number) => new Date(seconds * 1000).setHours(0, 0, 0, 0) / 1000

export const viewedGoods = endpoints({
  'foot_prints/lists': forUser((call) => {
    const prints = footprintsOf(call.office, call.user).flatMap((print) => {
      const card = anyCard(call, print.type, print.goodsId)
      return card ? { ...card, id: nameOf(print), list_id: print.id, day_time: dayOf(print.time) } : []
    })
    return pageAfter(prints, call.fields, 5, (print) => print)
  }),

  /** Removes the footprints that are named, or with `static` 1 all of them. */
  'foot_prints/removeAll': withLists(
    ['id'],
    forUser(({ office, user, fields }) => {
      const ids = (fields.id ?? '').split('###')
      const kept = footprints(office)
      kept.all = kept.all.filter(
        (print) => print.uid !== user.uid || !(fields.static === '1' || ids.includes(nameOf(print))),
      )
      return ok('', '删除成功')
    }),
  ),

  'foot_prints/insert': forUser(({ office, user, fields: { type = '', goodsId = '', supplierid, zs_duo_id } }) => {
    if (!anyGoods(office, type, goodsId)) return refuse('商品不存在')
    const { uid } = user
    const kept = footprints(office)
    const mine = kept.all.filter((old) => old.uid === uid && !(old.type === type && old.goodsId === goodsId))
    kept.all = [...kept.all.filter((old) => old.uid !== uid), ...mine.slice(1 - mostKept)]
    const print = { id: ++kept.lastId, uid, type, goodsId, time: office.seconds() }
    kept.all.push({ ...print, supplierid: short(supplierid), zs_duo_id: short(zs_duo_id) })
    credit(office, user, 'lookAround')
    return ok('')
  }),
})
