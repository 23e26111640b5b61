import { dayAt } from '../core/calendar.ts'
import { dice } from '../core/random.ts'
import { asTimePasses, whenSetBack, type Office } from '../office.ts'
import { postsOn, type Post } from '../sharing/posts.ts'
import { circles } from '../sharing/shelves.ts'
import { lentAccounts, type Forwarding, type RobotAccount } from './accounts.ts'
import { postTo } from './sending.ts'
import { isPaid } from './subscriptions.ts'

/* What the robot passes on by itself: the posts of the official group, or what some people say in another one. */

const [official, ...others] = circles[0].shelves

/** People recommend things to their groups about once a day, and each has them from one place. */
function saidBy(office: Office, member: string, days: number): Post[] {
  const shelf = dice(`talk of ${member}`).pick(others)
  return postsOn(office, shelf, days).filter(({ id }) => dice(`${member} says ${id}`).chance(1 / 7))
}

/** Nobody reads what is older. */
const mostDays = 14

function passOn(office: Office, account: RobotAccount, forwarding: Forwarding) {
  const { from, since, to } = forwarding
  const days = Math.min(dayAt(office.seconds()).number - dayAt(since).number + 1, mostDays)
  const said = from ? from.flatMap((member) => saidBy(office, member, days)) : postsOn(office, official, days)
  const news = said.filter(({ time }) => time > since).sort((one, other) => one.time - other.time)
  for (const post of news) {
    forwarding.since = post.time
    // An account that isn't there hears nothing, and what it has missed isn't said again.
    if (account.state !== 'online' || !isPaid(office, account, post.time)) continue
    office.at(post.time * 1000, () => to.forEach((group) => postTo(office, account, group, post)))
  }
}

/** All that is switched on, each with its account. */
const forwardings = (office: Office) =>
  lentAccounts(office).flatMap((account) =>
    Object.values(account.forwards ?? {}).map((forwarding) => [account, forwarding] as const),
  )

asTimePasses((office) => {
  for (const [account, forwarding] of forwardings(office)) passOn(office, account, forwarding)
})

whenSetBack((office, now) => {
  for (const [, forwarding] of forwardings(office)) forwarding.since = Math.min(forwarding.since, now)
})
