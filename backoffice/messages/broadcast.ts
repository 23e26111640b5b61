import { messageKinds } from '../../config/message-kinds.ts'
import { allUsers } from '../accounts/users.ts'
import { minute } from '../core/calendar.ts'
import { asTimePasses, type Office } from '../office.ts'
import { sendNotice } from './inbox.ts'
import { newsOf } from './news.ts'

/* Sends notices for what the operator publishes. */

/** When the news of an office were last looked through, in seconds. */
const lastLooks = new WeakMap<Office, number>()

/** From now on phones get push messages about news. News from the time when the server was off is only in the lists. */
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
    for (const reader of readers) sendNotice(office, reader, { kind, title, content: latest.title })
  }
})
