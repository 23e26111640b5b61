import { hidesOrders, userByUid } from '../accounts/users.ts'
import { factsIn } from '../fields.ts'
import { whenInCart } from '../mall/cart.ts'
import { findAnyGoods, findMallGoods } from '../wares/shelves.ts'
import { hearGroups, ruleGroups } from '../groups.ts'
import type { Office } from '../office.ts'
import { whenOrderIs } from '../trade/happenings.ts'
import type { Live as Source } from '../trade/state.ts'
import { anchorById, groupOf, liveOnAir, viewersOf, type Live } from './lives.ts'
import { filmOf } from './programme.ts'
import { liveGoods } from './records.ts'

/** What the server says in a live room, by the number that the app knows it by. */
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

/** Tells a room what somebody has done about its goods, which all there know by their numbers. */
export function tellSale(
  office: Office,
  { anchor, record }: Source,
  deed: keyof typeof deeds,
  { uid, goodsId }: { uid: number; goodsId: string },
) {
  if (!record || !office.groups.usersIn(groupOf(anchor)).length) return
  const live = liveOnAir(office, anchor)
  if (String(live?.id) !== record) return
  const number = live!.goods.indexOf(goodsId) + 1
  const goods = number ? `${number}号商品` : '直播商品'
  const user = userByUid(office, uid)!
  // What is sold in live rooms comes from the mall.
  const name = hidesOrders(user, 'Z') ? '匿名用户' : user.username
  say(office, anchor, deed, `${name} ${deeds[deed].replace('%', goods)}`)
}

whenInCart((office, { uid }, { id }, live) => tellSale(office, live, 'inCart', { uid, goodsId: id }))

whenOrderIs('paid', (office, order) => order.live && tellSale(office, order.live, 'bought', order))

const anchorOf = (office: Office, group: string) => {
  const id = group.replace(groupOf(''), '')
  return groupOf(id) === group ? anchorById(office, id) : undefined
}

/** What phones say in a live room: comments of viewers, and those of the anchor, who also tells that it is over. */
const sayings = { viewer: '6', anchor: ['7', '8'] }
/** As much as the field of the app takes. */
const longest = 500

ruleGroups({
  isOpen: (office, group) => anchorOf(office, group) !== undefined,
  /** Everybody speaks under their own name, whatever their phone says. */
  pass(office, { group, user, text: said }) {
    const { type, text = '' } = factsIn(said)
    const isAnchor = String(anchorOf(office, group)?.uid) === user
    const maySay = type === sayings.viewer || (isAnchor && sayings.anchor.includes(type))
    if (!maySay || !text.trim()) return
    return JSON.stringify({
      type: Number(type),
      text: text.slice(0, longest),
      name: userByUid(office, user)?.username ?? '',
    })
  },
})

const met = new WeakMap<Live, Map<number, number>>()
const soon = 5 * 60

/** Whose line breaks again and again, or who runs in and out, is greeted once. Times are in seconds. */
function isNewcomer(live: Live, uid: number, now: number) {
  const guests = met.get(live) ?? new Map<number, number>()
  const before = guests.get(uid) ?? 0
  met.set(live, guests.set(uid, now))
  return now - before > soon
}

hearGroups((office, { group, user, what }) => {
  const live = what !== 'said' && liveOnAir(office, anchorOf(office, group)?.anchor?.id ?? '')
  if (!live) return
  const num = viewersOf(office, live)
  live.most = Math.max(live.most, num)
  const { uid, username = '', anchor } = userByUid(office, user) ?? {}
  const hasCome = what === 'joined' && uid && anchor?.id !== live.anchor
  if (hasCome && !live.visitors.includes(uid)) live.visitors.push(uid)
  const greeting = hasCome && isNewcomer(live, uid, office.seconds()) ? `${username} 来了` : ''
  // Without a greeting it only tells how many there are now.
  say(office, live.anchor, 'came', greeting, { num })
})
