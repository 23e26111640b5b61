import { endsWithAccount } from '../accounts/closing.ts'
import { allUsers, type User } from '../accounts/users.ts'
import { isDue } from '../core/calendar.ts'
import { sum } from '../money.ts'
import { asTimePasses, slice, type Office } from '../office.ts'
import { isValid, spent } from '../trade/orders.ts'
import { trade, type Order } from '../trade/state.ts'
import { formerLives } from './past.ts'
import { broadcastAt, programme, showOf } from './programme.ts'

/** A broadcast. It is on air as long as `until` is missing. Times are in seconds. */
export interface Live {
  id: number
  /** The anchor's id. */
  anchor: string
  title: string
  /** The address of the cover, without the host. */
  img: string
  tag: number
  /** Ids of goods of the mall, in the order in which they are shown. */
  goods: string[]
  /** Goods that the anchor has taken off the list during the broadcast. Purchases of them still count for it. */
  former?: string[]
  /** The id of the goods that the anchor explains. */
  explained: string
  since: number
  until?: number
  likes: number
  /** How many likes each viewer has given, by uid. */
  likesOf?: Record<string, number>
  /** The uids of users who have come. */
  visitors: number[]
  /** The number of further viewers, who have no account. */
  others: number
  /** The most viewers at one time. */
  most: number
  /** How many of `others` follow the anchor since. */
  followed?: number
}

type Plan = Pick<Live, 'anchor' | 'title' | 'img' | 'tag' | 'goods'> & Partial<Live>

const state = slice('broadcasts', (office) => ({ all: formerLives(office), lastId: 20_000 }))

/** All broadcasts, the latest first. */
export const livesOf = (office: Office, anchor?: string) => {
  keepOnAir(office)
  return state(office)
    .all.filter((live) => !anchor || live.anchor === anchor)
    .reverse()
}

export const isOnAir = ({ until }: Live) => until === undefined

export const liveOnAir = (office: Office, anchor: string) => livesOf(office, anchor).find(isOnAir)

export const findLive = (office: Office, id: string | undefined) =>
  state(office).all.find((live) => live.id === Number(id))

/** How many broadcasts are kept of each show. */
const mostRemembered = 12

function add(office: Office, plan: Plan): Live {
  const known = state(office)
  const id = ++known.lastId
  // Viewers may have stayed since the last broadcast.
  const visitors = guestsOf(office, plan.anchor)
  const live: Live = {
    explained: plan.goods[0] ?? '',
    since: office.seconds(),
    likes: 0,
    visitors,
    others: 0,
    most: visitors.length,
    ...plan,
    id,
  }
  known.all.push(live)
  return live
}

/** Begins a broadcast. The anchor's former one ends, as there is one room for each anchor. */
export function goOnAir(office: Office, plan: Plan): Live {
  endLive(office, plan.anchor)
  return add(office, plan)
}

export function endLive(office: Office, anchor: string): Live | undefined {
  const live = state(office).all.find((one) => one.anchor === anchor && isOnAir(one))
  if (live) live.until = office.seconds()
  return live
}

endsWithAccount((office, { anchor }) => anchor && endLive(office, anchor.id))

/** When the next broadcast of the programme begins. Until then `keepOnAir` has nothing to do. */
const nextShow = new WeakMap<Office, number>()

/** Begins and ends the broadcasts of the programme, so that each of its anchors is on air. */
function keepOnAir(office: Office) {
  if (!isDue(office, nextShow.get(office) ?? 0)) return
  const now = office.seconds()
  const known = state(office)
  const shows = programme.filter(({ anchor }) => !anchorById(office, anchor)?.anchor?.isBanned)
  const ends = shows.map((show) => {
    const { ends, ...broadcast } = broadcastAt(show, now)
    const current = known.all.find((live) => live.anchor === show.anchor && isOnAir(live))
    if (current?.since === broadcast.since) return ends
    if (current) current.until = broadcast.since
    add(office, { ...broadcast, likes: show.crowd * 3, others: show.crowd * 5, most: show.crowd })
    const former = known.all.filter((live) => live.anchor === show.anchor).slice(0, -mostRemembered)
    known.all = known.all.filter((live) => !former.includes(live))
    return ends
  })
  nextShow.set(office, Math.min(...ends))
}
asTimePasses((office) => nextShow.has(office) && keepOnAir(office))

/** The name of the room's message group. */
export const groupOf = (anchor: string) => `live-${anchor}`

/** The uids of users who have the anchor's room open. */
function guestsOf(office: Office, anchor: string): number[] {
  const host = anchorById(office, anchor)?.uid
  const users = office.groups.usersIn(groupOf(anchor)).map(Number)
  return users.filter((uid) => uid !== host)
}

/** The number of viewers: users who have the room open, and for shows a crowd that is only counted. */
export function viewersOf(office: Office, { anchor }: Live): number {
  const crowd = showOf(anchor)?.crowd ?? 0
  const swell = 1 + 0.2 * Math.sin(office.seconds() / 300 + Number(anchor))
  return Math.round(crowd * swell) + guestsOf(office, anchor).length
}

export const anchorById = (office: Office, id: string | undefined): User | undefined =>
  allUsers(office).find(({ anchor }) => id && anchor?.id === id)

/** The sales of live rooms or short videos for which `isMeant` is true, and the anchor's commission. In cents. */
export function salesOf(office: Office, isMeant: (live: NonNullable<Order['live']>) => boolean) {
  const orders = trade(office).orders.filter((order) => order.live && isMeant(order.live) && isValid(order))
  const paid = orders.filter(({ state }) => state !== 'open')
  return {
    orders: paid.length,
    paid: sum(paid.map(spent)),
    commission: sum(
      paid.flatMap(({ incomes }) => incomes.flatMap(({ kind, amount }) => (kind === 'live' ? amount : []))),
    ),
  }
}
