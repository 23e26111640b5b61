import { userByUid } from '../accounts/users.ts'
import { goodsCode } from '../goods/links.ts'
import { pictureAddress } from '../goods/records.ts'
import { asTimePasses, whenSetBack, type Office } from '../office.ts'
import { postFrom, textOf, type Post } from '../sharing/posts.ts'
import { accountNamed, lentAccounts, whenOnline, type RobotAccount } from './accounts.ts'
import { nextOpening } from './hours.ts'
import { dueIn, entriesOf, failed, inCart, sent, waiting, type CloudEntry } from './queue.ts'
import { isPaid, subscriptionOf } from './subscriptions.ts'
import { groupsOf, post } from './wechat.ts'

/* How the queue empties: one entry after another, as far apart as the user wants, at the hours that they have set. */

/** Gives everything that waits for an account its time, from now or a later moment on. */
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

/** The login can still be cancelled in the app. Once it is confirmed there, the posts are planned anew (selection/editStatus). */
whenOnline((office, account) => plan(office, account, office.seconds() + 60))

whenSetBack((office, now) => {
  for (const account of lentAccounts(office)) {
    for (const entry of entriesOf(office, account)) entry.time = Math.min(entry.time, now)
    plan(office, account)
  }
})

/** Hands what lies in the cart of an account over to the queue, for these groups. */
export function queue(office: Office, account: RobotAccount, groups: string[]): number {
  const entries = entriesOf(office, account).filter(({ state }) => state === inCart)
  for (const entry of entries) {
    entry.state = waiting
    entry.groups = groups.map((id) => ({ id, state: 0 }))
  }
  plan(office, account)
  return entries.length
}

/** Puts a ready-made post into a group, and tells whether that was possible. */
export function postTo(office: Office, account: RobotAccount, group: string, selected?: Post): boolean {
  if (!selected || !groupsOf(account).some(({ id }) => id === group)) return false
  const [goods] = selected.goods
  const pictures = goods.pictures.map((picture) => pictureAddress({ siteUrl: '' }, picture))
  const link = goodsCode(office, goods, userByUid(office, account.uid))
  post(office, account, { group, text: textOf(selected), pictures, link })
  return true
}

/** The same for an entry of the queue. */
export const sendTo = (office: Office, account: RobotAccount, entry: CloudEntry, group: string) =>
  postTo(office, account, group, postFrom(entry.post))

/** An entry has come through once all of its groups have it. */
export const outcome = ({ groups }: CloudEntry) => (groups.every(({ state }) => state === 1) ? sent : failed)

/** The account that an entry waits for; nothing when it has left the robot, or thrown it out. */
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
  // Nothing is posted for accounts that are offline, nor without a subscription. It goes on soon after they are back.
  for (const account of held.values()) plan(office, account, office.seconds() + 60)
})
