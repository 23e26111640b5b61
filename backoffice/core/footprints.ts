import type { User } from '../accounts/users.ts'
import { endpoints, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'

/** Goods that a user looked at. */
export interface Footprint {
  uid: number
  /** The letter of the goods' platform. */
  type: string
  goodsId: string
  supplierid: string
  zs_duo_id: string
  /** Seconds. */
  time: number
}

const footprints = slice('footprints', () => ({ all: [] as Footprint[] }))

/** Each goods once, the last seen first. */
export const footprintsOf = (office: Office, { uid }: User) =>
  footprints(office)
    .all.filter((print) => print.uid === uid)
    .reverse()

export const viewedGoods = endpoints({
  'foot_prints/insert': ({ office, user, fields: { type = '', goodsId = '', supplierid = '', zs_duo_id = '' } }) => {
    if (!user || !goodsId) return refuse('缺少商品')
    const others = footprints(office).all.filter(
      (old) => old.uid !== user.uid || old.type !== type || old.goodsId !== goodsId,
    )
    const print = { uid: user.uid, type, goodsId, supplierid, zs_duo_id, time: office.seconds() }
    footprints(office).all = [...others, print]
    return ok('')
  },
})
