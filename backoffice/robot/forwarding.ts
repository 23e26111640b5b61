import { dayAt } from '../core/calendar.ts'
import { dice } from '../core/random.ts'
import { asTimePasses, type Office } from '../office.ts'
import { postsOn, type Post } from '../sharing/posts.ts'
import { circles } from '../sharing/shelves.ts'
import { lentAccounts, type Forwarding, type RobotAccount } from './accounts.ts'
import { postTo } from './sending.ts'
import { isPaid } from './subscriptions.ts'

/* What the robot forwards by itself: posts of the official group, or messages of chosen people in another group. */

const [official, ...others] = circles[0].shelves

/** The messages of a member in a group: about one recommendation a day, always from the same category. */
function saidBy(office: Office, member: string, days: number): Post[] {
  const shelf = dice(`talk of ${member}`).pick(others)
  return postsOn(office, shelf, days).filter(({ id }) => dice(`${member} says ${id}`).chance(1 / 7))
}

/** Older messages aren't forwarded. */
const mostDays = 14

function passOn(office: Office, account: RobotAccount, forwarding: Forwarding) {
  const { from, since, to } = forwarding
  const days = Math.min(dayAt(office.seconds()).number - dayAt(since).number + 1, mostDays)
  const said = from ? from.flatMap((member) => saidBy(office, member, days)) : postsOn(office, official, days)
  const news = said.filter(({ time }) => time > since).sort((one, other) => one.time - other.time)
  for (const post of news) {
    forwarding.since = post.time
    // Without an online account and a subscription the message is missed. It isn't forwarded later.
    if (account.state !== 'online' || !isPaid(office, account, post.time)) continue
    office.at(post.time * 1000, () => to.forEach((group) => postTo(office, account, group, post)))
  }
}

/** Every forwarding that is switched on, with its account. */
const forwardings = (office: Office) =>
  lentAccounts(office).flatMap((account) =>
    Object.values(account.forwards ?? {}).map((forwarding) => [account, forwarding] as const),
  )

asTimePasses((office) => {
  for (const [account, forwarding] of forwardings(office)) passOn(office, account, forwarding)
})
