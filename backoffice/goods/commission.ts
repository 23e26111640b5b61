import { levels } from '../accounts/levels.ts'
import type { User } from '../accounts/users.ts'

/** How many per cent of what a sale brings in users keep, by grade. Guests are shown what a new member would get. */
const shares = [40, 55, 70, 85]

/** Anything whose sale brings in money: what the buyer pays, in cents, and the part of it that comes in. */
export interface Earning {
  paid: number
  rate: number
}

interface Commission {
  /** Cents. */
  own: number
  /** What the next level would earn; none at the top. */
  next?: { amount: number; level: string }
}

/** So many per cent of what a sale brings in. Fractions fall short by a hair: what is a whole cent has to stay one. */
export const portion = ({ paid, rate }: Earning, share = 100) => Math.floor((paid * rate * share) / 100 + 1e-6)

/** What a member of a grade keeps. */
export const shareOf = (earning: Earning, grade: number) => portion(earning, shares[grade])

export function commissionFor(user: User | undefined, earning: Earning): Commission {
  const grade = user?.grade ?? 0
  const next = levels[grade + 1]
  return {
    own: shareOf(earning, grade),
    next: next && { amount: shareOf(earning, grade + 1), level: next.name },
  }
}
