import { userByUid } from '../accounts/users.ts'
import { goodsCode } from '../goods/links.ts'
import { pictureAddress } from '../goods/records.ts'
import { asTimePasses, type Office } from '../office.ts'
import { postFrom, textOf, type Post } from '../sharing/posts.ts'
import { accountNamed, whenOnline, type RobotAccount } from './accounts.ts'
import { nextOpening } from './hours.ts'
import { dueIn, entriesOf, failed, inCart, sent, waiting, type CloudEntry } from './queue.ts'
import { isPaid, subscriptionOf } from './subscriptions.ts'
import { groupsOf, post } from './wechat.ts'

/* Sends the queue: one entry after another, at the interval and in the hours that the user has set. */

/** Plans the times of all waiting entries of an account. The first one isn't sent before `from`. */
export function plan(office: Office, account: RobotAccount, from = office.seconds()) {
  const subscription = subscriptionOf(office, account)
  if (!subscription) return
  const interval = subscription.limit_time * 60
  const entries = entriesOf(office, account)
  const last = entries.reduce(
    (last, { state, time }) => (state === sent || state === failed ? Math.max(last, time) : last),
    0,
  )
  let next = Math.max(from, last + interval)
  for (const entry of entries.filter(({ state }) => state === waiting)) {
    entry.time = nextOpening(subscription, next)
    next = entry.time + interval
  }
}

/**
 * The user can still cancel the login, so the posts wait for another minute. The app has them planned anew once the login is
 * certain (`selection/editStatus`).
 */
whenOnline((office, account) => plan(office, account, office.seconds() + 60))

/** Moves the cart of an account into the queue, for these groups. Returns the number of entries. */
export function queue(office: Office, account: RobotAccount, groups: string[]): number {
  const entries = entriesOf(office, account).filter(({ state }) => state === inCart)
  for (const entry of entries) {
    entry.state = waiting
    entry.groups = groups.map((id) => ({ id, state: 0 }))
  }
  plan(office, account)
  return entries.length
}

/** Sends a post to a group. Returns whether that was possible. */
export function postTo(office: Office, account: RobotAccount, group: string, selected?: Post): boolean {
  if (!selected || !groupsOf(account).some(({ id }) => id === group)) return false
  const [goods] = selected.goods
  const pictures = goods.pictures.map((picture) => pictureAddress({ siteUrl: '' }, picture))
  const link = goodsCode(office, goods, userByUid(office, account.uid))
  post(office, account, { group, text: textOf(selected), pictures, link })
  return true
}

/** Sends an entry of the queue to a group. Returns whether that was possible. */
export const sendTo = (office: Office, account: RobotAccount, entry: CloudEntry, group: string) =>
  postTo(office, account, group, postFrom(entry.post))

/** An entry is `sent` if all of its groups have it, otherwise `failed`. */
export const outcome = ({ groups }: CloudEntry) => (groups.every(({ state }) => state === 1) ? sent : failed)

/** The account of an entry. `undefined` if it has left the robot, or if its owner has ended the robot's login. */
function accountBehind(office: Office, { wxId, uid }: CloudEntry) {
  const account = accountNamed(office, wxId)
  return account?.uid === uid && account.state !== 'dropped' ? account : undefined
}

function send(office: Office, entry: CloudEntry, account?: RobotAccount) {
  for (const group of entry.groups) group.state = account && sendTo(office, account, entry, group.id) ? 1 : 2
  entry.state = outcome(entry)
}

asTimePasses((office) => {
  const held = new Map<string, RobotAccount>()
  for (const entry of dueIn(office)) {
    const account = accountBehind(office, entry)
    if (account && (account.state !== 'online' || !isPaid(office, entry, entry.time))) held.set(account.wxId, account)
    else office.at(entry.time * 1000, () => send(office, entry, account))
  }
  // Without an online account or a subscription nothing is sent. The entries are planned anew until there are both.
  for (const account of held.values()) plan(office, account, office.seconds() + 60)
})
