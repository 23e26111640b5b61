import { userByUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { endpoints, type Call } from '../endpoints.ts'
import { page } from '../goods/paging.ts'
import { pictureAddress } from '../goods/records.ts'
import { slice, type Office } from '../office.ts'
import { goodsOfAnchor } from './anchor-goods.ts'
import { findAnyGoods } from './shelves.ts'

/** An anchor who is on air. */
interface Live {
  id: number
  uid: number
  title: string
  /** Seconds. */
  since: number
}

const lives = slice('lives', () => ({ all: [] as Live[] }))

export function goOnAir(office: Office, { uid }: User, title: string) {
  const { all } = lives(office)
  all.push({ id: all.length + 1, uid, title, since: office.seconds() })
}

/** A live room, shown by the first of the goods that are sold in it. */
function liveRecord(call: Call, { id, uid, title, since }: Live) {
  const anchor = userByUid(call.office, uid)!
  const [first] = goodsOfAnchor(call.office, anchor)
  return {
    id,
    aid: anchor.anchor?.id,
    roomID: anchor.anchor?.roomId,
    username: anchor.username,
    avatar: absolute(call.siteUrl, anchor.avatar),
    title,
    img: pictureAddress(call, findAnyGoods(call.office, 'Z', first)!.pictures[0]),
    start_time: since,
    end_time: 0,
    status: 1,
  }
}

export const liveRooms = endpoints({
  /** Where some goods are sold live at this moment. */
  'anchor/index'(call) {
    const { office, fields } = call
    const sells = ({ uid }: Live) => goodsOfAnchor(office, userByUid(office, uid)).includes(fields.goodsid)
    return page(lives(office).all.filter(sells), fields, 20, (live) => liveRecord(call, live))
  },
})
