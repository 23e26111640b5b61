import { levels } from '../accounts/levels.ts'
import type { User } from '../accounts/users.ts'

/** The part of the commission that a user gets, in per cent, by grade. Guests see that of a new member. */
const shares = [40, 55, 70, 85]

/** A sale with a commission: what the buyer pays, in cents, and the commission as a fraction of it. */
export interface Earning {
  paid: number
  rate: number
}

interface Commission {
  /** Cents. */
  own: number
  /** The commission at the next level; `undefined` for the top level. */
  next?: { amount: number; level: string }
}

/** `share` per cent of the commission, in whole cents. The small addition corrects rounding errors of fractions. */
export const portion = ({ paid, rate }: Earning, share = 100) => Math.floor((paid * rate * share) / 100 + 1e-6)

/** The commission of a member of this grade. */
export const shareOf = (earning: Earning, grade: number) => portion(earning, shares[grade])

export function commissionFor(user: User | undefined, earning: Earning): Commission {
  const grade = user?.grade ?? 0
  const next = levels[grade + 1]
  return {
    own: shareOf(earning, grade),
    next: next && { amount: shareOf(earning, grade + 1), level: next.name },
  }
}
