import { hidesOrders, userByUid } from '../accounts/users.ts'
import { factsIn } from '../fields.ts'
import { whenInCart } from '../mall/cart.ts'
import { findAnyGoods, findMallGoods } from '../wares/shelves.ts'
import { hearGroups, ruleGroups } from '../groups.ts'
import type { Office } from '../office.ts'
import { whenOrderIs } from '../trade/happenings.ts'
import type { LiveSource } from '../trade/state.ts'
import { anchorById, groupOf, liveOnAir, viewersOf, type Live } from './lives.ts'
import { filmOf } from './programme.ts'
import { liveGoods } from './records.ts'

/** The app's numbers for messages of the server in a live room. */
const kinds = { came: 1, bought: 2, inCart: 3, explains: 4, banned: 9 }

export function say(office: Office, anchor: string, kind: keyof typeof kinds, text: string, more: object = {}) {
  office.groups.say({ group: groupOf(anchor), text: JSON.stringify({ type: kinds[kind], text, ...more }) })
}

/** Tells the viewers which goods the anchor explains now, and which others are for sale. */
export function announceGoods(office: Office, live: Live) {
  const goods = findAnyGoods(office, 'Z', live.explained)
  if (!goods) return
  const goods_data = live.goods.filter((id) => findMallGoods(office, 'Z', id))
  // Each phone may reach this server at another address, so addresses in the message have no host.
  const siteUrl = ''
  const shown = {
    now_goods: liveGoods({ office, siteUrl, user: undefined }, goods),
    goods_data,
    bourl: filmOf(siteUrl, live),
  }
  say(office, live.anchor, 'explains', `正在讲解 ${goods.title}`, shown)
}

const deeds = { inCart: '把%加入了购物车', bought: '买了%' }

/** Tells a room that a user has bought goods there or put them into the cart. */
function tellSale(
  office: Office,
  { anchor, record }: LiveSource,
  deed: keyof typeof deeds,
  { uid, goodsId }: { uid: number; goodsId: string },
) {
  if (!record || !office.groups.usersIn(groupOf(anchor)).length) return
  const live = liveOnAir(office, anchor)
  if (String(live?.id) !== record) return
  const number = live!.goods.indexOf(goodsId) + 1
  const goods = number ? `${number}号商品` : '直播商品'
  const user = userByUid(office, uid)!
  // Goods in live rooms come from the mall.
  const name = hidesOrders(user, 'Z') ? '匿名用户' : user.username
  say(office, anchor, deed, `${name} ${deeds[deed].replace('%', goods)}`)
}

whenInCart((office, { uid }, { id }, live) => tellSale(office, live, 'inCart', { uid, goodsId: id }))

whenOrderIs('paid', (office, order) => order.live && tellSale(office, order.live, 'bought', order))

const anchorOf = (office: Office, group: string) => {
  const id = group.replace(groupOf(''), '')
  return groupOf(id) === group ? anchorById(office, id) : undefined
}

/** The types of messages that phones may send: viewers comments, anchors comments and the end of the broadcast. */
const allowedTypes = { viewer: '6', anchor: ['7', '8'] }
/** The longest text that the app's field takes. */
const longest = 500

ruleGroups({
  isOpen: (office, group) => anchorOf(office, group) !== undefined,
  /** Passes a message on under the sender's own name, or drops it. */
  pass(office, { group, user, text: said }) {
    const { type, text = '' } = factsIn(said)
    const isAnchor = String(anchorOf(office, group)?.uid) === user
    const maySay = type === allowedTypes.viewer || (isAnchor && allowedTypes.anchor.includes(type))
    if (!maySay || !text.trim()) return
    return JSON.stringify({
      type: Number(type),
      text: text.slice(0, longest),
      name: userByUid(office, user)?.username ?? '',
    })
  },
})

const lastHere = new WeakMap<Live, Map<number, number>>()
const shortAbsence = 5 * 60

/**
 * Remembers when a user came. Returns false if the user was in the room within the last minutes, so that a broken
 * connection brings no second greeting.
 */
function noteVisit(live: Live, uid: number, now: number) {
  const guests = lastHere.get(live) ?? new Map<number, number>()
  const before = guests.get(uid) ?? 0
  lastHere.set(live, guests.set(uid, now))
  return now - before > shortAbsence
}

hearGroups((office, { group, user, what }) => {
  const live = what !== 'said' && liveOnAir(office, anchorOf(office, group)?.anchor?.id ?? '')
  if (!live) return
  const num = viewersOf(office, live)
  live.most = Math.max(live.most, num)
  const { uid, username = '', anchor } = userByUid(office, user) ?? {}
  const hasCome = what === 'joined' && uid && anchor?.id !== live.anchor
  if (hasCome && !live.visitors.includes(uid)) live.visitors.push(uid)
  const greeting = hasCome && noteVisit(live, uid, office.seconds()) ? `${username} 来了` : ''
  // Without a greeting the message only has the new number of viewers.
  say(office, live.anchor, 'came', greeting, { num })
})
