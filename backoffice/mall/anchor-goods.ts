import type { User } from '../accounts/users.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { findMallGoods } from '../wares/shelves.ts'

/** The ids of the goods that anchors have chosen for their live rooms, by uid. */
const chosen = slice('anchor-goods', () => ({}) as Record<number, string[]>)

export const goodsOfAnchor = (office: Office, user: User | undefined) => (user && chosen(office)[user.uid]) ?? []

export const anchorGoods = endpoints({
  /** Adds or removes goods. `type` 1 means that they are chosen already. The reply has the new state. */
  'anchor_user/addAnchorGoods': forUser(({ office, user, fields: { goods_id, type } }) => {
    const goods = findMallGoods(office, 'Z', goods_id)
    if (user.anchor?.type !== 1) return refuse('只有个人主播可以采集商品')
    if (!goods) return refuse('商品已下架')
    const others = goodsOfAnchor(office, user).filter((id) => id !== goods.id)
    const isWanted = type !== '1'
    chosen(office)[user.uid] = isWanted ? [...others, goods.id] : others
    return ok(isWanted ? 1 : 0, isWanted ? '采集成功' : '取消成功')
  }),
})
