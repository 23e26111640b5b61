import { page } from '../core/paging.ts'
import { credit } from '../core/tasks.ts'
import { endpoints, forUser, ok, refuse, withLists } from '../endpoints.ts'
import { footprints, footprintsOf, type Footprint } from '../goods/footprints.ts'
import { anyCard, anyGoods } from '../wares/any-goods.ts'

/** Of each user; nobody pages further back. */
const mostKept = 500
/** Ids of suppliers and of promotions are short. */
const id = (text = '') => text.slice(0, 64)

/** A user has one footprint on each goods. */
const idOf = ({ type, goodsId }: Footprint) => type + goodsId

const dayOf = (seconds: number) => new Date(seconds * 1000).setHours(0, 0, 0, 0) / 1000

export const viewedGoods = endpoints({
  'foot_prints/lists': forUser((call) => {
    const prints = footprintsOf(call.office, call.user).flatMap((print) => {
      const card = anyCard(call, print.type, print.goodsId)
      return card ? { ...card, id: idOf(print), day_time: dayOf(print.time) } : []
    })
    return page(prints, call.fields, 5, (print) => print)
  }),

  /** Those whose ids are named, or with `static` 1 all of them, seen or not. */
  'foot_prints/removeAll': withLists(
    ['id'],
    forUser(({ office, user, fields }) => {
      const ids = (fields.id ?? '').split('###')
      const kept = footprints(office)
      kept.all = kept.all.filter(
        (print) => print.uid !== user.uid || !(fields.static === '1' || ids.includes(idOf(print))),
      )
      return ok('', '删除成功')
    }),
  ),

  'foot_prints/insert': forUser(({ office, user, fields: { type = '', goodsId = '', supplierid, zs_duo_id } }) => {
    if (!anyGoods(office, type, goodsId)) return refuse('商品不存在')
    const { uid } = user
    const print = { uid, type, goodsId, supplierid: id(supplierid), zs_duo_id: id(zs_duo_id), time: office.seconds() }
    const { all } = footprints(office)
    const mine = all.filter((old) => old.uid === uid && !(old.type === type && old.goodsId === goodsId))
    footprints(office).all = [...all.filter((old) => old.uid !== uid), ...mine.slice(1 - mostKept), print]
    credit(office, user, 'lookAround')
    return ok('')
  }),
})
