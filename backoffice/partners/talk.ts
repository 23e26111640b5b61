import type { WebSocket } from 'ws'
import { ticketsFor } from '../core/tickets.ts'
import { factsIn } from '../fields.ts'
import { keeping, type Office } from '../office.ts'
import { own } from '../own.ts'
import { rulesOf, tellOffice, type GroupMessage } from './groups.ts'

const day = 24 * 60

/** With these the operator's server lets a user into the groups. */
export const talkSignatures = ticketsFor<{ uid: number }>('talk', day)

type Wish = Record<'group' | 'text' | 'user' | 'signature', string>

const longest = 10_000

/** Nobody writes more than so many messages in so many milliseconds. */
const flood = { messages: 10, time: 5000 }

/**
 * The line between a phone and the service for talking in groups. Each wish of the phone has an id, with which it is
 * answered; what others say comes without one.
 */
export function talk(office: Office, line: WebSocket) {
  const member = { user: '', hear: (message: GroupMessage) => line.send(JSON.stringify(message)) }
  const groups = new Map<string, () => void>()
  /** When the latest messages came. */
  let lately: number[] = []

  const acts: Record<string, (wish: Wish) => boolean> = {
    login({ user, signature }) {
      const holder = talkSignatures.read(office, signature)
      if (!holder || String(holder.uid) !== user) return false
      member.user = user
      return true
    },
    join({ group }) {
      if (groups.has(group)) return true
      if (!member.user || !rulesOf(office, group)) return false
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
      if (!groups.has(group) || text.length > longest) return false
      lately = [...lately, office.now()].slice(-flood.messages)
      if (lately.length === flood.messages && office.now() - lately[0] < flood.time) return false
      const passed = rulesOf(office, group)?.pass(office, { group, user: member.user, text })
      if (passed === undefined) return false
      office.groups.say({ group, text: passed }, member)
      tellOffice(office, { group, user: member.user, what: 'said', text: passed })
      return true
    },
  }

  const during = (act: () => void) =>
    void keeping(office, async () => act()).catch((failure) => office.report('talk', failure))

  line.on('message', (data) =>
    during(() => {
      const { id, act, group = '', text = '', user = '', signature = '' } = factsIn(String(data))
      const isDone = own(acts, act)?.({ group, text, user, signature })
      line.send(JSON.stringify({ id: Number(id), ok: isDone === true }))
    }),
  )
  line.on('close', () =>
    during(() => {
      for (const group of groups.keys()) acts.leave({ group } as Wish)
    }),
  )
}
