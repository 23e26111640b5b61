import { messageKind, type messageKinds } from '../../config/message-kinds.ts'
import { endsWithAccount } from '../accounts/closing.ts'
import { levels } from '../accounts/levels.ts'
import { whenSomebodyRises } from '../accounts/grades.ts'
import { allUsers, invitedBy, officialUid, userByUid, whenSomebodyJoins, type User } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import { leastOrder, rewards } from '../marketing/invite-rewards.ts'
import { yuan } from '../money.ts'
import { slice, type Office } from '../office.ts'

export type MessageKind = (typeof messageKinds)[number]['id']

/** A message to one user. */
export interface Message {
  id: number
  uid: number
  kind: MessageKind
  title: string
  content: string
  /** The subject, such as "withdraw". The app chooses the icon by it. */
  type?: string
  /** Facts of the order that it is about, in the fields that the app shows. */
  extra?: Record<string, string | number>
  isRead: boolean
  /** Seconds. */
  time: number
}

type News = Pick<Message, 'kind' | 'title' | 'content' | 'type' | 'extra'> & {
  /** One of the sounds `one` to `eighteen`. */
  audio?: string
}

const welcome = {
  type: 'register',
  title: '欢迎加入小鹿返利',
  content: '复制任意商品的标题或链接，打开小鹿就能查到优惠券和返利。下单后就能看到预估返利，确认收货后结算进余额。',
}

const joined = ({ username }: User) => ({
  type: 'fanRegister',
  title: '新粉丝加入',
  content: `${username} 通过您的邀请加入了小鹿返利。TA首次购物满${yuan(leastOrder)}元，您得${yuan(rewards.first)}元奖励，快去教TA领第一张券吧。`,
})

/** The messages from before the office opened. */
function past(office: Office) {
  const all = allUsers(office)
    .filter((user) => user.mobile && user.uid !== officialUid)
    .flatMap((user) => [
      { ...welcome, uid: user.uid, time: user.joined },
      ...invitedBy(office, user).map((fan) => ({ ...joined(fan), uid: user.uid, time: fan.joined })),
    ])
    .sort((one, other) => one.time - other.time)
    .map((message, index): Message => {
      return { ...message, id: index + 1, kind: 4, isRead: message.time < office.seconds() - day }
    })
  const seen: Record<number, Partial<Record<MessageKind, number>>> = {}
  return { all, seen, seenByAll: office.seconds() - day }
}

const messages = slice('messages', past)

/** Shows a message on a user's phone, unless they have switched its kind off. */
export function sendNotice(office: Office, user: User, { kind, title, content, audio = '' }: News) {
  if (!user.push.includes(messageKind(kind)!.pushSwitch)) return
  const pushData = JSON.stringify({ type: kind, title, txt: content, audio })
  office.push(user, { title, content, extra: { pushData } })
}

/** Messages per user. Older ones are removed. */
const mostKept = 1000

/**
 * Puts a message into a user's message centre and sends a notice. Messages about orders and withdrawals come from books.ts.
 *
 *     notify(office, user, { kind: 4, type: 'privilegeCard', title: '特权卡已开通', content: '…' })
 */
export function notify(office: Office, user: User, news: News): Message {
  const { kind, title, content, type, extra } = news
  const { all } = messages(office)
  const id = (all.at(-1)?.id ?? 0) + 1
  const message = { id, uid: user.uid, kind, title, content, type, extra, isRead: false, time: office.seconds() }
  all.push(message)
  const mine = all.filter(({ uid }) => uid === user.uid)
  if (mine.length > mostKept) all.splice(all.indexOf(mine[0]), 1)
  sendNotice(office, user, news)
  return message
}

/** Welcomes a new user, and tells their inviter. */
whenSomebodyJoins((office, user, inviter) => {
  notify(office, user, { kind: 4, ...welcome })
  if (inviter) notify(office, inviter, { kind: 4, ...joined(user) })
})

/** Tells a user and their inviter that the user has a higher level. */
whenSomebodyRises((office, user, by) => {
  const { name } = levels[user.grade]
  const type = by === 'bought' ? 'payUpgrade' : 'partner'
  notify(office, user, { kind: 4, type, title: `您已升级为${name}`, content: `恭喜！从下一单起，按${name}计算返利。` })
  const inviter = userByUid(office, user.inviter)
  const content = `${user.username} 已升级为${name}。`
  if (inviter) notify(office, inviter, { kind: 4, type: 'fanPartner', title: '粉丝升级', content })
})

/** When a member closes the account, the messages to their inviter stop naming them. */
endsWithAccount((office, { inviter, username }) => {
  for (const message of messages(office).all)
    if (message.uid === inviter && message.content.startsWith(`${username} `))
      message.content = message.content.replace(username, '已注销用户')
})

/** A user's messages, the newest first. */
export const messagesOf = (office: Office, { uid }: User) =>
  messages(office)
    .all.filter((message) => message.uid === uid)
    .reverse()

/** When a user last looked at the list of a kind, in seconds. Messages from before the office opened count as read. */
export function seenBy(office: Office, { uid }: User, kind: MessageKind) {
  const { seen, seenByAll } = messages(office)
  return Math.max(seen[uid]?.[kind] ?? 0, seenByAll)
}

/** The user has opened the list of a kind. */
export function markRead(office: Office, user: User, kind: MessageKind) {
  for (const message of messagesOf(office, user)) if (message.kind === kind) message.isRead = true
  const { seen } = messages(office)
  seen[user.uid] = { ...seen[user.uid], [kind]: office.seconds() }
}
