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

/** The latest replies of each user, by uid. They are removed after a while. */
const answers = slice('answers', () => ({}) as Record<number, Answer[]>)

/** In milliseconds. A phone forgets the mark of an unanswered call earlier. */
const validFor = 30 * 60_000

/** For calls that the phone repeats until they are answered. The app may be closed for weeks meanwhile. */
const owedFor = 31 * 86_400_000

/** How many characters the replies of one user may have in all, enough for thousands of calls. */
const most = 1_000_000

/** The replies of a user that are still valid. Removes the expired replies of all users. */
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

/** Whether a call was carried out, for a phone that got no reply to it. */
export const hasDone = (office: Office, user: User, endpoint: string, mark: string) =>
  answerTo(office, user, nameOf(endpoint, mark)) !== undefined

/** The calls that are being carried out. */
const underWay = new Map<string, Promise<void>>()

/** Fields of replies that let somebody log in or pay. Such replies are not stored. */
const secrets = ['token', 'verifyToken']

/** Refusals are not stored: they have changed nothing, and the next try may succeed. */
const isKept = ({ code, data }: ServerReply) => Number(code) === 1 && !secrets.some((name) => name in Object(data))

/**
 * Carries out a call once. If the same call comes again, it gets the same reply. The reply is stored in the same write as
 * the changes of the call, so that there is never one without the other.
 */
export async function once(
  office: Office,
  user: User,
  { endpoint, callMark, isOwed }: { endpoint: string; callMark: string; isOwed: boolean },
  act: () => ServerReply | Promise<ServerReply>,
) {
  const mark = nameOf(endpoint, callMark)
  const key = `${user.uid} ${mark}`
  while (underWay.has(key)) await underWay.get(key)
  const before = answerTo(office, user, mark)
  if (before) return JSON.parse(before.reply) as ServerReply
  if (lengthOf(latest(office, user)) > most) return 'lost'

  underWay.set(
    key,
    requestOver().finally(() => underWay.delete(key)),
  )
  const reply = await act()
  if (isKept(reply)) {
    const answer = frozen({ mark, time: office.now(), reply: JSON.stringify(reply), isOwed })
    answers(office)[user.uid] = [...latest(office, user), answer]
  }
  return reply
}
