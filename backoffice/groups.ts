import { toAbove } from './from-above.ts'
import type { Office } from './office.ts'

/** What somebody said in a group, or the operator's server. */
export interface GroupMessage {
  group: string
  text: string
}

interface Member {
  user: string
  hear: (message: GroupMessage) => void
}

/** The groups in which phones talk to each other. They last as long as somebody is in them. */
export class Groups {
  #members = new Map<string, Set<Member>>()

  /** Returns how to leave. */
  join(group: string, member: Member) {
    const members = this.#members.get(group) ?? new Set()
    this.#members.set(group, members.add(member))
    return () => void (members.delete(member) && !members.size && this.#members.delete(group))
  }

  /** Who is in a group, each person once however many phones they have. */
  usersIn = (group: string) => [...new Set([...(this.#members.get(group) ?? [])].map(({ user }) => user))]

  /** Reaches everybody in the group but the phone that says it. */
  say(message: GroupMessage, from?: Member) {
    for (const member of this.#members.get(message.group) ?? []) if (member !== from) member.hear(message)
  }
}

interface Happening {
  group: string
  user: string
  what: 'joined' | 'left' | 'said'
  text?: string
}

type Saying = Required<Omit<Happening, 'what'>>

/** What the operator's server decides about its groups: their provider asks it beforehand. */
interface Rules {
  isOpen(office: Office, group: string): boolean
  /** What the others get to read of what a phone says; nothing when it mustn't say that. */
  pass(office: Office, saying: Saying): string | undefined
}

const all: Rules[] = []

export const ruleGroups = (rules: Rules) => void all.push(rules)

/** Nobody can meet in a group that the operator hasn't opened. */
export const rulesOf = (office: Office, group: string) => all.find(({ isOpen }) => isOpen(office, group))

/** The operator's server hears what happens in groups, as their provider tells it. */
export const [tellOffice, hearGroups] = toAbove<[office: Office, happening: Happening]>()
