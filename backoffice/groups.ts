import { toAbove } from './from-above.ts'
import type { Office } from './office.ts'

/** A message in a group, from a member or from the operator's server. */
export interface GroupMessage {
  group: string
  text: string
}

interface Member {
  user: string
  hear: (message: GroupMessage) => void
}

/** The groups in which phones talk to each other. A group exists while it has members. */
export class Groups {
  #members = new Map<string, Set<Member>>()

  /** Returns a function that leaves the group. */
  join(group: string, member: Member) {
    const members = this.#members.get(group) ?? new Set()
    this.#members.set(group, members.add(member))
    return () => void (members.delete(member) && !members.size && this.#members.delete(group))
  }

  /** The users in a group. Users with several phones are listed once. */
  usersIn = (group: string) => [...new Set([...(this.#members.get(group) ?? [])].map(({ user }) => user))]

  /** Sends a message to all phones in the group, except the one that it comes from. */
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

/** The decisions of the operator's server about a group. The provider of the groups asks it first. */
interface Rules {
  isOpen(office: Office, group: string): boolean
  /** The text for the other members; `undefined` if the phone isn't allowed to send this message. */
  pass(office: Office, saying: Saying): string | undefined
}

const all: Rules[] = []

export const ruleGroups = (rules: Rules) => void all.push(rules)

/** The rules of a group; `undefined` if the operator hasn't opened it, so that nobody can join. */
export const rulesOf = (office: Office, group: string) => all.find(({ isOpen }) => isOpen(office, group))

/** The provider of the groups tells the operator's server what happens in them. */
export const [tellOffice, hearGroups] = toAbove<[office: Office, happening: Happening]>()
