import { allUsers, type User } from '../accounts/users.ts'
import { endpoints, ok } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'

/**
 * 1 hot goods, 2 notices, 3 commissions, 4 the user's own matters, 5 to 7 a merchant's (mall, local shop, receipt
 * code), 8 the operator's activities.
 */
export type MessageKind = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

export interface Message {
  id: number
  uid: number
  kind: MessageKind
  title: string
  content: string
  /** What the screen that lists this kind shows besides. */
  more: Record<string, unknown>
  isRead: boolean
  /** Seconds. */
  time: number
}

type News = Pick<Message, 'kind' | 'title' | 'content'> & { more?: Message['more']; audio?: string }

const day = 24 * 60 * 60

const messages = slice('messages', (office) => ({
  all: allUsers(office)
    .filter((user) => user.mobile)
    .flatMap((user, index): Message[] => {
      const common = { uid: user.uid, more: {}, isRead: false }
      const welcome = { title: '欢迎来到小鹿返利', content: '复制商品标题，打开小鹿就能查优惠券和返利。' }
      const income = { title: '返利到账', content: '您有一笔订单返利已存入余额。' }
      return [
        { ...common, ...welcome, id: index * 2 + 1, kind: 2, time: user.joined },
        ...(user.grade
          ? [{ ...common, ...income, id: index * 2 + 2, kind: 3 as const, time: office.seconds() - 4 * day }]
          : []),
      ]
    }),
}))

/** The switch of the user's push settings that a kind of message obeys. */
const pushSwitch: Record<MessageKind, string> = { 1: '1', 2: '2', 3: '3', 4: '4', 5: '5', 6: '5', 7: '5', 8: '2' }

/** Puts a message into a user's message centre and, unless they switched that off, on their phone. */
export function notify(office: Office, user: User, { audio = '', more = {}, ...news }: News): Message {
  const { all } = messages(office)
  const id = (all.at(-1)?.id ?? 0) + 1
  const message = { id, uid: user.uid, ...news, more, isRead: false, time: office.seconds() }
  all.push(message)
  if (user.push.includes(pushSwitch[news.kind])) {
    const pushData = JSON.stringify({ type: news.kind, title: news.title, txt: news.content, audio, ...more })
    office.push(user, { title: news.title, content: news.content, extra: { pushData } })
  }
  return message
}

const isForShop = ({ kind }: Message) => kind >= 5 && kind <= 7

/** A user's messages, the newest first. */
export const messagesOf = (office: Office, { uid }: User) =>
  messages(office)
    .all.filter((message) => message.uid === uid)
    .reverse()

export const inbox = endpoints({
  'push_log/getPushDot': ({ office, user, fields }) => {
    const mine = user ? messagesOf(office, user) : []
    return ok(mine.filter((message) => !message.isRead && isForShop(message) === Boolean(fields.shopid)).length)
  },
})
