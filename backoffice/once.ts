import type { User } from './accounts/users.ts'
import { isRecent } from './core/calendar.ts'
import { digest } from './core/secrets.ts'
import { canonicalName, type ServerReply } from './endpoints.ts'
import { sum } from './money.ts'
import { requestOver, frozen, slice, type Office } from './office.ts'

interface Answer {
  /** The digest of the call's mark. */
  mark: string
  /** Milliseconds. */
  time: number
  reply: string
  isOwed?: boolean
}

/** What users got for their last calls, by uid. Only those who are at it now have any. */
const answers = slice('answers', () => ({}) as Record<number, Answer[]>)

/** Longer than a phone keeps the mark of a call to which no answer has come. */
const validFor = 30 * 60_000

/** What a phone owes it sends until it gets an answer, and the app may stay closed for long. */
const owedFor = 31 * 86_400_000

/** How long the answers of one user may be in all, enough for thousands of calls. None is forgotten before its time. */
const most = 1_000_000

/** The answers that a user got of late. Older ones are forgotten, whoever got them. */
function latest(office: Office, { uid }: User): Answer[] {
  const all = answers(office)
  for (const [owner, list] of Object.entries(all)) {
    const left = list.filter(({ time, isOwed }) => isRecent(office, time, isOwed ? owedFor : validFor))
    if (!left.length) delete all[Number(owner)]
    else if (left.length < list.length) all[Number(owner)] = left
  }
  return all[uid] ?? []
}

const lengthOf = (list: Answer[]) => sum(list.map(({ mark, reply }) => mark.length + reply.length))

const nameOf = (endpoint: string, mark: string) => digest(`${canonicalName(endpoint)} ${mark}`)

const answerTo = (office: Office, { uid }: User, mark: string) =>
  answers(office)[uid]?.find((answer) => answer.mark === mark)

/** Whether a call has changed something, for a phone that got no answer to it. */
export const hasDone = (office: Office, user: User, endpoint: string, mark: string) =>
  answerTo(office, user, nameOf(endpoint, mark)) !== undefined

/** The calls that are being answered. */
const underWay = new Map<string, Promise<void>>()

/** What lets somebody in or pay is told once. */
const secrets = ['token', 'verifyToken']

/** Refusals have changed nothing: the next try may go well. */
const isKept = ({ code, data }: ServerReply) => Number(code) === 1 && !secrets.some((name) => name in Object(data))

/**
 * Does what a user's call asks for, unless the same one has come before: then they get the answer that they had. It is
 * kept in the same write as what the call has changed, so that neither is there without the other.
 */
export async function once(
  office: Office,
  user: User,
  { endpoint, callMark, isOwed }: { endpoint: string; callMark: string; isOwed: boolean },
  act: () => ServerReply | Promise<ServerReply>,
) {
  const mark = nameOf(endpoint, callMark)
  const place = `${user.uid} ${mark}`
  while (underWay.has(place)) await underWay.get(place)
  const before = answerTo(office, user, mark)
  if (before) return JSON.parse(before.reply) as ServerReply
  if (lengthOf(latest(office, user)) > most) return 'lost'

  underWay.set(
    place,
    requestOver().finally(() => underWay.delete(place)),
  )
  const reply = await act()
  if (isKept(reply)) {
    const answer = frozen({ mark, time: office.now(), reply: JSON.stringify(reply), isOwed })
    answers(office)[user.uid] = [...latest(office, user), answer]
  }
  return reply
}
