import { allUsers } from '../accounts/users.ts'
import { minute } from '../core/calendar.ts'
import { asTimePasses, type Office } from '../office.ts'
import { ring, type MessageKind } from './inbox.ts'
import { newsOf } from './news.ts'

/* Phones ring for what the operator publishes, too. */

/** By the name of its list, which a tap on the notice opens. */
const published: [MessageKind, string][] = [
  [1, '每日爆款'],
  [2, '系统通知'],
  [8, '官方活动'],
]

/** When an office last looked. */
const lastLooks = new WeakMap<Office, number>()

/** From now on phones ring for news. What came out while the office was closed is in the lists. */
export const followNews = (office: Office) => void lastLooks.set(office, office.seconds())

asTimePasses((office) => {
  const now = office.seconds()
  const last = lastLooks.get(office)
  if (last === undefined || Math.abs(now - last) < minute) return
  lastLooks.set(office, now)
  for (const [kind, title] of published) {
    const [latest] = newsOf(office, kind)
    if (latest.time <= last) continue
    const readers = allUsers(office).filter(({ mobile, state }) => mobile && state === 'active')
    for (const reader of readers) ring(office, reader, { kind, title, content: latest.title })
  }
})
