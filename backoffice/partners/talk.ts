import type { WebSocket } from 'ws'
import { ticketsFor } from '../core/tickets.ts'
import { keeping, type Office } from '../office.ts'
import { own } from '../own.ts'
import { maySay, tellOffice, type GroupMessage } from './groups.ts'

const day = 24 * 60

/** With these the operator's server lets a user into the groups. */
export const talkSignatures = ticketsFor<{ uid: number }>('talk', day)

interface Wish {
  id: number
  act: string
  group?: string
  text?: string
  user?: string
  signature?: string
}

function read(data: unknown): Wish | undefined {
  try {
    const wish: unknown = JSON.parse(String(data))
    return wish && typeof wish === 'object' ? (wish as Wish) : undefined
  } catch {
    return undefined
  }
}

const longest = 10_000

/**
 * The line between a phone and the service for talking in groups. Each wish of the phone has an id, with which it is
 * answered; what others say comes without one.
 */
export function talk(office: Office, line: WebSocket) {
  const member = { user: '', hear: (message: GroupMessage) => line.send(JSON.stringify(message)) }
  const groups = new Map<string, () => void>()

  const acts: Record<string, (wish: Required<Wish>) => boolean> = {
    login({ user, signature }) {
      const holder = talkSignatures.read(office, signature)
      if (!holder || String(holder.uid) !== user) return false
      member.user = user
      return true
    },
    join({ group }) {
      if (!member.user || !group || groups.has(group)) return groups.has(group)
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
      if (!groups.has(group) || !text || text.length > longest) return false
      if (!maySay(office, { group, user: member.user, text })) return false
      office.groups.say({ group, text }, member)
      tellOffice(office, { group, user: member.user, what: 'said', text })
      return true
    },
  }

  const during = (act: () => void) =>
    void keeping(office, async () => act()).catch((failure) => office.report('talk', failure))

  line.on('message', (data) =>
    during(() => {
      const { id = 0, act = '', group = '', text = '', user = '', signature = '' } = read(data) ?? {}
      const isDone = own(acts, act)?.({ id, act, group, text, user: String(user), signature: String(signature) })
      line.send(JSON.stringify({ id, ok: isDone === true }))
    }),
  )
  line.on('close', () =>
    during(() => {
      for (const group of groups.keys()) acts.leave({ group } as Required<Wish>)
    }),
  )
}
