import { day } from '../core/calendar.ts'
import { toAbove } from '../from-above.ts'
import { asTimePasses, slice, type Office } from '../office.ts'
import { userByUid, type User } from './users.ts'

/** The grades that a user has bought for some time, and the grade that the user has afterwards. */
interface Membership {
  uid: number
  lasting: number
  terms: { grade: number; until: number }[]
}

const memberships = slice('memberships', () => ({ running: [] as Membership[] }))

const membershipOf = (office: Office, { uid }: User) => memberships(office).running.find((each) => each.uid === uid)

/** The grade that a user has without the ones bought for some time. */
export const lastingGrade = (office: Office, user: User) => membershipOf(office, user)?.lasting ?? user.grade

/** Until when a user has at least this grade, in seconds. `Infinity` if it wasn't bought for some time. */
export function heldUntil(office: Office, user: User, grade: number): number {
  const { lasting, terms } = membershipOf(office, user) ?? { lasting: user.grade, terms: [] }
  if (lasting >= grade) return Infinity
  return Math.max(0, ...terms.filter((term) => term.grade >= grade).map(({ until }) => until))
}

/** Why a user's grade has risen. */
type Rise = 'achieved' | 'bought'

/** Tells other folders that a user has a higher grade. */
export const [risen, whenSomebodyRises] = toAbove<[office: Office, user: User, by: Rise]>()

/** Sets a higher grade. A lower one changes nothing. */
function lift(office: Office, user: User, grade: number, by: Rise) {
  if (grade <= user.grade) return
  user.grade = grade
  risen(office, user, by)
}

/** Raises a user's grade permanently. */
export function rise(office: Office, user: User, grade: number, by: Rise = 'bought') {
  const membership = membershipOf(office, user)
  if (membership) membership.lasting = Math.max(membership.lasting, grade)
  lift(office, user, grade, by)
}

/** Raises a user's grade for some days. They are added to the days that are left of the same grade. */
export function riseFor(office: Office, user: User, grade: number, days: number) {
  let membership = membershipOf(office, user)
  if (!membership) {
    membership = { uid: user.uid, lasting: user.grade, terms: [] }
    memberships(office).running.push(membership)
  }
  let term = membership.terms.find((each) => each.grade === grade)
  if (!term) membership.terms.push((term = { grade, until: office.seconds() }))
  term.until += days * day
  lift(office, user, grade, 'bought')
}

asTimePasses((office) => {
  const now = office.seconds()
  const isOver = ({ until }: { until: number }) => until <= now
  const ended = memberships(office).running.filter(({ terms }) => terms.some(isOver))
  for (const membership of ended) {
    membership.terms = membership.terms.filter((term) => !isOver(term))
    const user = userByUid(office, membership.uid)
    if (user) user.grade = Math.max(membership.lasting, ...membership.terms.map(({ grade }) => grade))
  }
  if (ended.length) memberships(office).running = memberships(office).running.filter(({ terms }) => terms.length)
})
