import { day, hour } from '../core/calendar.ts'
import { isFan, userByUid } from '../accounts/users.ts'
import { commentTexts, shownOf } from '../content/first-posts.ts'
import { posts, type Post } from '../content/square.ts'
import { dice, type Dice } from '../core/random.ts'
import type { Office } from '../office.ts'
import { nextId, trade } from '../trade/state.ts'
import type { Habit } from './days.ts'
import { activeFans } from './people.ts'

/** How many posts of fans are kept. */
const mostKept = 150

/** A fan posts about an order that has arrived in the last five days. */
function post(office: Office) {
  const all = posts(office)
  const now = office.seconds()
  const ordersWithPost = new Set(all.map(({ order }) => order))
  const arrived = trade(office).orders.filter(({ since }) => since.received && since.received > now - 5 * day)
  const shown = arrived
    .filter(({ id, uid }) => !ordersWithPost.has(id) && isFan(userByUid(office, uid)!))
    .reduce<ReturnType<typeof shownOf>>((first, order) => first ?? shownOf(order), undefined)
  if (shown) all.push({ id: nextId(all), ...shown, time: now, views: 0, likes: [], comments: [] })
  const byFans = all.filter(({ uid }) => !userByUid(office, uid)?.mobile)
  for (const old of byFans.slice(0, -mostKept)) all.splice(all.indexOf(old), 1)
}

/** Fans read a post, like it, and may comment on it. */
function react(office: Office, post: Post, roll: Dice) {
  const { uid, likes, comments } = post
  const readers = activeFans(office).filter((reader) => reader.uid !== uid)
  post.views += roll.between(2, 9)
  const fresh = readers.filter((reader) => !likes.includes(reader.uid))
  likes.push(...roll.some(fresh, roll.between(0, 3)).map((reader) => reader.uid))
  const text = roll.pick(commentTexts)
  if (roll.chance(0.4) && !comments.some((comment) => comment.text === text))
    comments.push({ id: nextId(comments), uid: roll.pick(readers).uid, text, time: office.seconds() })
}

const newest = 4

export const posting: Habit = ({ number, at }) => {
  const roll = dice(`posting ${number}`)
  const [first, second] = [at(9 + 5 * roll.next()), at(17 + 5 * roll.next())]
  const reactToNewest = (office: Office) =>
    posts(office)
      .slice(-newest)
      .forEach((post) => react(office, post, roll))
  return [
    { time: first, act: post },
    { time: first + hour, act: reactToNewest },
    ...(roll.chance(0.5) ? [{ time: second, act: post }] : []),
    { time: second + hour, act: reactToNewest },
  ]
}
