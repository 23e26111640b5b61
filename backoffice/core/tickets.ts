import { randomBytes } from 'node:crypto'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'

interface Ticket {
  kind: string
  /** Milliseconds. */
  until: number
  holds: unknown
}

const tickets = slice('tickets', () => ({}) as Record<string, Ticket>)

/**
 * Makes tokens that prove something for some minutes, such as a checked password or phone number.
 *
 *     const payProofs = ticketsFor<{ uid: number }>('pay', 5)
 *     const token = payProofs.issue(office, { uid })
 *     payProofs.take(office, token)?.uid
 */
export function ticketsFor<T>(kind: string, minutes: number) {
  function read(office: Office, token: string): T | undefined {
    const ticket = own(tickets(office), token)
    return ticket?.kind === kind && ticket.until > office.now() ? (ticket.holds as T) : undefined
  }
  return {
    issue(office: Office, holds: T): string {
      const all = tickets(office)
      for (const [token, { until }] of Object.entries(all)) if (until <= office.now()) delete all[token]
      const token = randomBytes(16).toString('hex')
      all[token] = { kind, until: office.now() + minutes * 60_000, holds }
      return token
    },
    /** The content of a token; `undefined` if it is unknown or has expired. */
    read,
    /** Like `read`, but the token can't be used again. */
    take(office: Office, token: string): T | undefined {
      const holds = read(office, token)
      if (holds !== undefined) delete tickets(office)[token]
      return holds
    },
  }
}
