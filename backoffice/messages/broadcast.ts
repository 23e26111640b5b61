import { messageKinds } from '../../config/message-kinds.ts'
import { allUsers } from '../accounts/users.ts'
import { minute } from '../core/calendar.ts'
import { asTimePasses, type Office } from '../office.ts'
import { ring } from './inbox.ts'
import { newsOf } from './news.ts'

/* Phones ring for what the operator publishes, too. */

/** When an office last looked. */
const lastLooks = new WeakMap<Office, number>()

/** From now on phones ring for news. What came out while the office was closed is in the lists. */
export const followNews = (office: Office) => void lastLooks.set(office, office.seconds())

asTimePasses((office) => {
  const now = office.seconds()
  const last = lastLooks.get(office)
  if (last === undefined || Math.abs(now - last) < minute) return
  lastLooks.set(office, now)
  for (const { id: kind, name: title } of messageKinds) {
    const latest = newsOf(office, kind).at(0)
    if (!latest || latest.time <= last) continue
    const readers = allUsers(office).filter(({ mobile, state }) => mobile && state === 'active')
    for (const reader of readers) ring(office, reader, { kind, title, content: latest.title })
  }
})
