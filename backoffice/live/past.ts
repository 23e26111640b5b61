/*
 * Invents the past of a member who is an anchor. `formerLives` turns the lines of `evenings` into
 * finished broadcasts, and `liveActions` adds purchases from these and from the member's published
 * videos. `sales` places no order itself: it returns timed actions, the first of which buys while
 * the later ones carry the order through a story.
 */
import { allUsers } from '../accounts/users.ts'
import { studioAddress } from '../core/addresses.ts'
import { dayAfter, dayAt } from '../core/calendar.ts'
import { dice } from '../core/random.ts'
import { findMallGoods, openingGoods } from '../wares/shelves.ts'
import type { Office } from '../office.ts'
import { receiverOrInvented } from '../trade/homes.ts'
import { merchantOf } from '../trade/orders.ts'
import { place } from '../trade/place.ts'
import type { LiveSource, Order } from '../trade/state.ts'
import { merchantStories, stories, type TimedAction } from '../trade/stories.ts'
import { firstVideos } from './first-videos.ts'
import type { Live } from './lives.ts'
import { isPublished } from './videos.ts'

/** The id of the member who is an anchor. */
const anchor = '8010'

interface Evening {
  /** How many days ago the broadcast was. */
  ago: number
  /** How long it took. */
  minutes: number
  title: string
  tag: number
  store: string
  emoji: string
  hue: number
}

/**
 * Splits at every space, so the title stands last and must not contain one, or its rest is lost.
 */
const evening = (line: string): Evening => {
  const [ago, minutes, tag, store, emoji, hue, title] = line.split(' ')
  return { ago: +ago, minutes: +minutes, tag: +tag, store, emoji, hue: +hue, title }
}

/**
 * The position counts: the first line becomes broadcast 19001, the last 19008, and the number of
 * viewers is reckoned from it too.
 */
const evenings = [
  '44 48 5 606 red-apple 350 第一次开播，请多指教',
  '37 75 5 606 pot-of-food 20 下班吃点什么好',
  '30 92 6 607 couch-and-lamp 45 租房党的收纳清单',
  '23 88 5 606 cookie 32 办公室零食大盘点',
  '16 121 6 607 teacup-without-handle 95 周末把厨房收拾一遍',
  '9 134 5 606 chocolate-bar 18 追剧零食一次囤够',
  '5 110 6 607 potted-plant 130 小户型也能很好住',
  '1 143 5 606 shopping-bags 350 可可的百元零食箱',
].map(evening)

/** The drawing of the anchor. */
const host = 'woman-tipping-hand-medium-light'

/** The broadcasts of a member before an office opened, the oldest first. */
export const formerLives = (office: Office): Live[] =>
  evenings.map(({ ago, minutes, title, tag, store, emoji, hue }, number) => {
    // `liveActions` builds this list anew, and its purchases must match the goods and times of the
    // stored broadcasts. That depends on a seed that stays the same for each evening.
    const roll = dice(`evening ${ago}`)
    const shelf = openingGoods.Z.filter((goods) => goods.store.id === store && !goods.grants && goods.price < 30_000)
    const goods = roll.some(shelf, roll.between(4, 9)).map(({ id }) => id)
    // Begins between 19:30 and 20:30.
    const since = dayAfter(dayAt(office.seconds()), -ago).at(19.5 + roll.next())
    // The number of viewers grows from one broadcast to the next.
    const others = 260 + number * roll.between(120, 190)
    // All figures derive from `others`. The first evening has 260, which makes 78 viewers at one
    // time, 442 likes and 16 new followers; `liveActions` gives it two purchases, as 260 / 160
    // rounds to 2.
    return {
      id: 19_001 + number,
      anchor,
      title,
      tag,
      goods,
      explained: goods[0],
      since,
      until: since + minutes * 60,
      img: studioAddress({ host, emoji, hue }),
      others,
      visitors: [],
      most: Math.round(others * 0.3),
      likes: Math.round(others * 1.7),
      followed: Math.round(others * 0.06),
    }
  })

/** Purchases from a broadcast or a video between two moments, with what happens to each order later. */
function sales(
  office: Office,
  from: LiveSource,
  shelf: string[],
  count: number,
  since: number,
  until: number,
): TimedAction[] {
  const roll = dice(`sales ${from.record} ${from.video}`)
  // Buyers must have joined before the period and been seen at its end or later, so that no
  // purchase falls outside their time here. If nobody fits, the length below is 0 and nothing is
  // bought.
  const buyers = allUsers(office).filter(
    ({ mobile, anchor, joined, seen }) => !mobile && !anchor && joined < since && seen >= until,
  )
  return Array.from({ length: buyers.length && count }, () => {
    const [buyer, id] = [roll.pick(buyers), roll.pick(shelf)]
    const { store } = openingGoods.Z.find((goods) => goods.id === id)!
    const story = roll.pick(merchantOf(office, { store: store.id }) ? merchantStories.Z : stories.Z)
    const time = Math.round(since + roll.next() * (until - since))
    // Set by `buy` and read by the later actions, so the purchase has to run first. If the goods
    // are gone or `place` returns no list of orders, it stays `undefined` and the rest of the
    // story does nothing.
    let order: Order | undefined
    function buy(to: Office) {
      const goods = findMallGoods(to, 'Z', id)
      const choice = goods?.variants.find(({ stock }) => stock)
      const wish = goods && { goods, attr: choice?.attr ?? [], count: 1, live: from }
      const placed = wish && place(to, buyer, [wish], { receiver: receiverOrInvented(to, buyer) })
      if (Array.isArray(placed)) order = placed[0]
    }
    // Stories count in hours from the purchase: a step at 2 comes 7200 seconds after `time`. The
    // result is grouped by purchase, not sorted by time.
    const later = story.map(([after, then]): TimedAction => {
      return { time: time + after * 3600, act: (to) => order && then(to, order) }
    })
    return [{ time, act: buy }, ...later]
  }).flat()
}

/** The orders from broadcasts and videos of a member before an office opened. */
export const liveActions = (office: Office): TimedAction[] => [
  ...formerLives(office).flatMap(({ id, goods, since, until, others }) =>
    sales(office, { anchor, record: String(id), video: '' }, goods, Math.round(others / 160), since, until!),
  ),
  ...firstVideos(office)
    .posts.filter((video) => video.anchor === anchor && isPublished(video))
    .flatMap(({ id, goods, time }) =>
      sales(office, { anchor, record: '', video: String(id) }, goods, 4, time, office.seconds()),
    ),
]
