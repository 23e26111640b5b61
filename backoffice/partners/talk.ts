import type { WebSocket } from 'ws'
import { day, isRecent, minute } from '../core/calendar.ts'
import { ticketsFor } from '../core/tickets.ts'
import { factsIn } from '../fields.ts'
import { saveAfter, type Office } from '../office.ts'
import { own } from '../own.ts'
import { rulesOf, tellOffice, type GroupMessage } from '../groups.ts'

/** With such a signature from the operator's server, a user can log in to the groups. */
export const talkSignatures = ticketsFor<{ uid: number }>('talk', day / minute)

type ActionFields = Record<'group' | 'text' | 'user' | 'signature', string>

const longest = 10_000

/** A user can join groups and write messages only so many times in so many milliseconds. */
const flood = { messages: 10, time: 5000 }

/** A connection with more actions in the same time is closed: no phone has so many. */
const mostActions = 50

/** The times of each user's latest joins and messages, on all connections together. */
const latest = new WeakMap<Office, Map<string, number[]>>()

/** Counts a join or a message. Returns true if the user sends too many. */
function countAction(office: Office, user: string): boolean {
  const known = latest.get(office) ?? new Map<string, number[]>()
  latest.set(office, known)
  const times = [...(known.get(user) ?? []), office.now()].slice(-flood.messages)
  known.set(user, times)
  return times.length === flood.messages && isRecent(office, times[0], flood.time)
}

/**
 * The service for talking in groups. Each action of the phone has an id, and the answer has the same one. Messages of other
 * members have none.
 */
export function talk(office: Office, line: WebSocket) {
  const member = { user: '', hear: (message: GroupMessage) => line.send(JSON.stringify(message)) }
  const groups = new Map<string, () => void>()

  const acts: Record<string, (fields: ActionFields) => boolean> = {
    login({ user, signature }) {
      const holder = talkSignatures.read(office, signature)
      if (!holder || String(holder.uid) !== user) return false
      member.user = user
      return true
    },
    join({ group }) {
      if (groups.has(group)) return true
      if (!member.user || !rulesOf(office, group) || countAction(office, member.user)) return false
      groups.set(group, office.groups.join(group, member))
      tellOffice(office, { group, user: member.user, what: 'joined' })
      return true
    },
    leave({ group }) {
      groups.get(group)?.()
      if (groups.delete(group)) tellOffice(office, { group, user: member.user, what: 'left' })
      return true
    },
    say({ group, text }) {
      if (!groups.has(group)) return false
      if (countAction(office, member.user)) return false
      const passed = rulesOf(office, group)?.pass(office, { group, user: member.user, text })
      if (passed === undefined) return false
      office.groups.say({ group, text: passed }, member)
      tellOffice(office, { group, user: member.user, what: 'said', text: passed })
      return true
    },
  }

  const during = (act: () => void) =>
    void saveAfter(office, async () => act()).catch((failure) => office.report('talk', failure))

  let times: number[] = []
  line.on('message', (data) => {
    times = [...times, office.now()].slice(-mostActions)
    const action = String(data)
    const isTooMuch = times.length === mostActions && isRecent(office, times[0], flood.time)
    if (isTooMuch || action.length > longest) return line.close()
    during(() => {
      const { id, act, group = '', text = '', user = '', signature = '' } = factsIn(action)
      const isDone = own(acts, act)?.({ group, text, user, signature })
      line.send(JSON.stringify({ id: Number(id), ok: isDone === true }))
    })
  })
  line.on('close', () =>
    during(() => {
      for (const group of groups.keys()) acts.leave({ group } as ActionFields)
    }),
  )
}
