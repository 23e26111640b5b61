/*
 * Answers the app's calls for its message lists, their categories and the number of unread
 * messages. A list merges the user's inbox, messages derived from the books and news for
 * everybody. All three take the shape of `News`, so they can be sorted by `time`, and each entry
 * builds its part of the reply once its `record` gets the call. Opening a list changes what
 * `unread` counts afterwards.
 */
import { messageKinds, shopKinds } from '../../config/message-kinds.ts'
import { absolute, iconAddress } from '../core/addresses.ts'
import { day } from '../core/calendar.ts'
import { endpoints, forGuestsToo, ok, type Call } from '../endpoints.ts'
import { pageWithin } from '../core/paging.ts'
import type { Office } from '../office.ts'
import type { User } from '../accounts/users.ts'
import { declareTasks } from '../core/tasks.ts'
import './entries.ts'
import './broadcast.ts'
import { activityTabs } from './activities.ts'
import { messagesFromBooks } from './books.ts'
import { markRead, messagesOf, seenBy, type Message, type MessageKind } from './inbox.ts'
import { newsOf, type News } from './news.ts'
import { updates } from './updates.ts'
import { webPages } from './web-pages.ts'

const ownKinds = messageKinds.filter(({ opens }) => opens !== 'shop')

/** For so many seconds the operator's news can count as unread. */
const newFor = 3 * day

/**
 * Inbox messages count by their own `isRead`, however old they are. The other two sources are
 * compared with the last opening of the list: if that was 10 days ago, book messages of all 10
 * days count, but the operator's news only of the last 3.
 */
function unread(office: Office, user: User, kind: MessageKind): number {
  const own = messagesOf(office, user).filter((message) => message.kind === kind && !message.isRead)
  // Book messages and news from before the user joined do not count, even if the list was never
  // opened.
  const seen = Math.max(seenBy(office, user, kind), user.joined)
  const published = Math.max(seen, office.seconds() - newFor)
  const countSince = (news: News[], since: number) => news.filter(({ time }) => time > since).length
  return (
    own.length + countSince(messagesFromBooks(office, user, kind), seen) + countSince(newsOf(office, kind), published)
  )
}

const record = ({ siteUrl }: Call, { id, title, content, type = '', extra }: Message) => ({
  id,
  title,
  content,
  // Notices to one user stand among those for all.
  intro: content,
  img: absolute(siteUrl, iconAddress('bell')),
  type,
  extra: extra ? JSON.stringify(extra) : '',
})

/** The messages to one user. */
const ownNews = (office: Office, user: User, kind: MessageKind): News[] => [
  ...messagesOf(office, user)
    .filter((message) => message.kind === kind)
    .map((message) => ({ ...message, record: (call: Call) => record(call, message) })),
  ...messagesFromBooks(office, user, kind),
]

/**
 * The merged list is not sorted, so one pass finds the latest entry. On equal times the earlier
 * entry stays, which puts the user's own message before news for all. A category without messages
 * shows `about`, and guests get the text "false" in `hasNew`.
 */
const kindRecord = (call: Call, { id, name, icon, about }: (typeof messageKinds)[number]) => {
  const { office, user, siteUrl } = call
  const all = [...(user ? ownNews(office, user, id) : []), ...newsOf(office, id)]
  const latest = all.reduce<News | undefined>((one, other) => (one && one.time >= other.time ? one : other), undefined)
  return {
    id,
    name,
    img: absolute(siteUrl, iconAddress(icon)),
    intro: latest?.title ?? about,
    hasNew: String(Boolean(user && unread(office, user, id))),
  }
}

/** The names of the three lists on the merchant's screen. */
const shopLists: Partial<Record<string, MessageKind>> = { mall: 5, o2o: 6, down: 7 }

const messageCentre = endpoints({
  'push_log/getPushDot': forGuestsToo(({ office, user, fields }) => {
    const kinds = fields.shopid ? shopKinds : ownKinds
    return ok(user ? kinds.reduce((sum, { id }) => sum + unread(office, user, id), 0) : 0)
  }),

  'push_log/cateList': forGuestsToo((call) => {
    const kinds = call.fields.type === '2' ? shopKinds : ownKinds
    return ok(kinds.map((one) => kindRecord(call, one)))
  }),

  'push_log/getActivitycate': () =>
    ok({ list: activityTabs.map(({ name }) => name), type: activityTabs.map(({ key }) => key) }),

  /** Opening a list marks all of its messages as read. */
  'push_log/getPushLog': forGuestsToo((call) => {
    const { office, user, fields } = call
    // A list name in `extra` wins over `type`: `type` 5 with `extra` "o2o" opens kind 6.
    const kind = shopLists[fields.extra] ?? (Number(fields.type) as MessageKind)
    const all = [...(user ? ownNews(office, user, kind) : []), ...newsOf(office, kind, fields.apitype || fields.style)]
    // This covers the whole kind, not just the page that is sent.
    if (user) markRead(office, user, kind)
    return pageWithin(
      all.sort((one, other) => other.time - one.time),
      fields,
      20,
      ({ time, record }) => ({ ...record(call), create_time: time }),
    )
  }),
})

declareTasks({ push: { name: '查看消息', intro: '去消息中心看看新鲜事', icon: 'bell', score: 5, count: 3 } })

export const messages = [messageCentre, updates, webPages]
