import { endsWithAccount } from '../accounts/closing.ts'
import { allUsers, type User } from '../accounts/users.ts'
import { isDue } from '../core/calendar.ts'
import { sum } from '../money.ts'
import { asTimePasses, slice, type Office } from '../office.ts'
import { isValid, spent } from '../trade/orders.ts'
import { trade, type Order } from '../trade/state.ts'
import { formerLives } from './past.ts'
import { broadcastAt, programme, showOf } from './programme.ts'

/** What an anchor broadcasts, on air until it has an end. Times are in seconds. */
export interface Live {
  id: number
  /** The anchor's id. */
  anchor: string
  title: string
  /** The cover: where an upload or a drawing lies. */
  img: string
  tag: number
  /** Ids of goods of the mall, in the order in which they are shown. */
  goods: string[]
  /** Those that the anchor has taken off the list since it began: somebody may still be buying them. */
  former?: string[]
  /** Which of them the anchor talks about. */
  explained: string
  since: number
  until?: number
  likes: number
  /** How many of them a viewer has given, by uid. */
  likesOf?: Record<string, number>
  /** Who has come, by uid, and how many others whom nobody plays. */
  visitors: number[]
  others: number
  /** The most that were there at one time. */
  most: number
  /** How many of the others follow the anchor since. */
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

/** What the operator remembers of the shows that go on for ever. */
const mostRemembered = 12

function add(office: Office, plan: Plan): Live {
  const known = state(office)
  const id = ++known.lastId
  // Some have stayed since the last one.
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

/** Goes on air. An anchor has one room, so there is one broadcast at a time. */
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

/** When the next broadcast of the programme is due, so that hardly any request has to look at it. */
const nextShow = new WeakMap<Office, number>()

/** The programme has a broadcast of each of its anchors on air, whoever looks and whenever. */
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

/** The group in which a room talks. */
export const groupOf = (anchor: string) => `live-${anchor}`

/** Who has the room of an anchor open, by uid. */
function guestsOf(office: Office, anchor: string): number[] {
  const host = anchorById(office, anchor)?.uid
  const users = office.groups.usersIn(groupOf(anchor)).map(Number)
  return users.filter((uid) => uid !== host)
}

/** How many are in a room: those who have it open on their phones, and those whom nobody plays. */
export function viewersOf(office: Office, { anchor }: Live): number {
  const crowd = showOf(anchor)?.crowd ?? 0
  const swell = 1 + 0.2 * Math.sin(office.seconds() / 300 + Number(anchor))
  return Math.round(crowd * swell) + guestsOf(office, anchor).length
}

export const anchorById = (office: Office, id: string | undefined): User | undefined =>
  allUsers(office).find(({ anchor }) => id && anchor?.id === id)

/** What was bought from a live room or from a short video, and what its anchor gets for it. Cents. */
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
