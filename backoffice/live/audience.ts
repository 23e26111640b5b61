import { allUsers, officialUid, type User } from '../accounts/users.ts'
import { factsIn } from '../fields.ts'
import { dice, type Dice } from '../core/random.ts'
import { cartOf, putInCart, takeFromCart } from '../mall/cart.ts'
import { findMallGoods } from '../wares/shelves.ts'
import { stockOfAll } from '../wares/stock.ts'
import { yuan } from '../money.ts'
import { saveAfter, type Office } from '../office.ts'
import { hearGroups, tellOffice } from '../groups.ts'
import { receiverOrInvented } from '../trade/homes.ts'
import { place } from '../trade/place.ts'
import { payOrder } from '../trade/stories.ts'
import { announceGoods } from './hints.ts'
import { anchorById, groupOf, isOnAir, liveOnAir, livesOf, type Live } from './lives.ts'
import { showOf } from './programme.ts'
import { answerTo, greetings, introductions, praise, questionsAbout, thanks } from './small-talk.ts'

/** The app's numbers for messages of viewers and of anchors. */
const kinds = { viewer: 6, anchor: 7 }

type Deed = 'greet' | 'ask' | 'thank' | 'choose' | 'buy'

/** Each guest follows one of these plans. */
const visitPlans: Deed[][] = [
  ['greet'],
  ['ask'],
  ['greet', 'ask', 'choose'],
  ['ask', 'choose', 'buy'],
  ['greet', 'choose', 'buy'],
]

interface Guest {
  user: User
  plans: Deed[]
  leave: () => void
}

const mostGuests = 6
const affordable = 30_000
/** After so many turns the host of a show explains the next goods. */
const turnsForGoods = 20
/** The most purchases in one broadcast: otherwise a room that stays open overnight would empty the shelves. */
const mostSales = 30

/**
 * The simulated people in a live room: guests, and the host if it is a show. They are only active while a real user has
 * the room open. They talk, put goods into their carts and buy some of them, by the same functions as real users.
 */
export class Audience {
  #guests: Guest[] = []
  #answers: string[] = []
  #sales = 0
  #turns = 0
  readonly #group: string
  /** The hosts of shows are simulated. Other anchors are real users. */
  readonly #isShow: boolean
  /** The latest lines, which aren't repeated. */
  #latestLines: string[] = []

  constructor(
    readonly office: Office,
    readonly live: Live,
    readonly roll: Dice,
  ) {
    this.#group = groupOf(live.anchor)
    this.#isShow = showOf(live.anchor) !== undefined
  }

  /** Lets one of the simulated people act. All guests leave when the last real user has left. */
  turn() {
    const { roll } = this
    if (!isOnAir(this.live) || !this.#isWatched()) return this.#guests.splice(0).forEach(({ leave }) => leave())
    const answer = this.#answers.shift()
    if (answer) return this.#host(answer)
    if (this.#isShow && ++this.#turns % turnsForGoods === 0) return this.#explainNext()
    if (!this.#guests.length || (this.#guests.length < mostGuests && roll.chance(0.3))) return this.#addGuest()

    const guest = roll.pick(this.#guests)
    const plan = guest.plans.shift()
    if (plan) return this.#deeds[plan](guest.user)
    this.#guests = this.#guests.filter((other) => other !== guest)
    guest.leave()
  }

  /** Reacts to what a real user has said: the host of a show answers viewers, and guests thank an anchor. */
  hear(comment: string) {
    const { type, text = '' } = factsIn(comment)
    if (this.#isShow && Number(type) === kinds.viewer) this.#answers.push(answerTo(text, this.live.tag))
    if (!this.#isShow && Number(type) === kinds.anchor) this.#perhapsThank()
  }

  #isWatched() {
    const guests = new Set(this.#guests.map(({ user }) => String(user.uid)))
    return this.office.groups.usersIn(this.#group).some((user) => !guests.has(user))
  }

  #addGuest() {
    const { office, live, roll } = this
    const present = office.groups.usersIn(this.#group)
    const free = allUsers(office).filter(
      ({ uid, mobile, anchor }) => !mobile && !anchor && uid !== officialUid && !present.includes(String(uid)),
    )
    const user = roll.pick(free)
    const told = { group: this.#group, user: String(user.uid) }
    const part = office.groups.join(this.#group, { user: told.user, hear() {} })
    const leave = () => {
      live.likes += roll.between(0, 9)
      takeFromCart(office, this.#chosenBy(user))
      part()
      tellOffice(office, { ...told, what: 'left' })
    }
    this.#guests.push({ user, plans: [...roll.pick(visitPlans)], leave })
    tellOffice(office, { ...told, what: 'joined' })
  }

  #host(line: string) {
    this.#say(kinds.anchor, anchorById(this.office, this.live.anchor)!, line)
    this.#perhapsThank()
  }

  /** Sometimes has a guest thank the anchor. */
  #perhapsThank() {
    if (this.roll.chance(0.5)) this.#guests.at(-1)?.plans.unshift('thank')
  }

  #explainNext() {
    const { office, live } = this
    const index = live.goods.indexOf(live.explained) + 1
    const next = [...live.goods.slice(index), ...live.goods.slice(0, index)].find((id) => {
      const goods = findMallGoods(office, 'Z', id)
      return goods && stockOfAll(office, goods) > 0
    })
    if (!next) return
    live.explained = next
    announceGoods(office, live)
    this.#host(this.#oneOf(introductions))
  }

  #oneOf(lines: string[]) {
    const line = this.roll.pick(lines.filter((line) => !this.#latestLines.includes(line)))
    this.#latestLines = [line, ...this.#latestLines].slice(0, 2)
    return line
  }

  /** Says a line. In it `#` stands for the number of the explained goods, and `￥` for their price. */
  #say(type: number, { username: name }: User, line: string) {
    const { goods, explained } = this.live
    const cost = findMallGoods(this.office, 'Z', explained)?.price ?? 0
    const text = line.replaceAll('#', String(goods.indexOf(explained) + 1)).replace('￥', String(yuan(cost)))
    this.office.groups.say({ group: this.#group, text: JSON.stringify({ type, text, name }) })
  }

  #chosenBy = (user: User) => cartOf(this.office, user, 'Z').filter(({ live }) => live?.record === String(this.live.id))

  #deeds: Record<Deed, (user: User) => void> = {
    greet: (user) => this.#say(kinds.viewer, user, this.#oneOf(greetings)),
    thank: (user) => this.#say(kinds.viewer, user, this.#oneOf(thanks)),

    ask: (user) => {
      // Only in shows do the goods certainly belong to the tag, so only there are questions about the tag asked.
      const [question, answer] = this.roll.pick(questionsAbout(this.#isShow ? this.live.tag : 0))
      this.#say(kinds.viewer, user, question)
      if (this.#isShow) this.#answers.push(answer)
    },

    choose: (user) => {
      const { office, live, roll } = this
      const goods = findMallGoods(office, 'Z', live.explained)
      if (!goods || goods.price > affordable) return
      const inStock = goods.variants.filter(({ stock }) => stock)
      const attr = inStock.length ? roll.pick(inStock).attr : []
      putInCart(office, user, goods, attr, { anchor: live.anchor, record: String(live.id), video: '' })
    },

    buy: (user) => {
      const { office } = this
      const [line] = this.#chosenBy(user)
      const goods = line && findMallGoods(office, 'Z', line.goodsId)
      if (!goods || this.#sales >= mostSales) return
      const { attr, amount: count, live } = line
      const orders = place(office, user, [{ goods, attr, count, live }], { receiver: receiverOrInvented(office, user) })
      if (typeof orders === 'string') return
      takeFromCart(office, [line])
      payOrder(office, orders[0])
      this.#sales++
      this.#say(kinds.viewer, user, this.#oneOf(praise))
    },
  }
}

const [shortest, longest] = [2000, 6000]

/** Simulates people in all rooms that real users have open, as long as the server runs. */
export function gatherAudiences(office: Office) {
  const roll = dice(String(office.now()))
  const audiences = new Map<number, Audience>()

  function turn() {
    for (const live of livesOf(office)) {
      if (isOnAir(live) && !audiences.has(live.id)) audiences.set(live.id, new Audience(office, live, roll))
      audiences.get(live.id)?.turn()
      if (!isOnAir(live)) audiences.delete(live.id)
    }
  }

  hearGroups((where, { group, what, text = '' }) => {
    const live = where === office && what === 'said' && liveOnAir(office, group.replace(groupOf(''), ''))
    if (live) audiences.get(live.id)?.hear(text)
  })

  async function goOn() {
    await saveAfter(office, async () => turn()).catch((failure) => office.report('audience', failure))
    setTimeout(goOn, roll.between(shortest, longest)).unref()
  }
  void goOn()
}
