import { invitersOf, type User } from '../accounts/users.ts'
import { levels } from '../accounts/levels.ts'
import { portion, shareOf, type Earning } from '../goods/commission.ts'
import { sum } from '../money.ts'
import type { Office } from '../office.ts'
import type { Income } from './state.ts'

/** The parts of an inviter of the same grade and of the partner, in per cent of the commission. */
const peerShare = 5
const equityShare = 2

/**
 * The incomes from an order. The buyer gets the share of their grade. Going up the line of inviters, each higher grade gets
 * its share less what was paid below. All together never get more than the commission.
 */
export function incomesFrom(office: Office, buyer: User, earning: Earning): Income[] {
  const incomes: Income[] = [{ uid: buyer.uid, kind: 'own', amount: shareOf(earning, buyer.grade) }]
  const above = invitersOf(office, buyer).filter(({ state }) => state === 'active')

  let highest = buyer.grade
  let hasPeer = highest === 0
  for (const { uid, grade } of above) {
    if (grade > highest) {
      incomes.push({ uid, kind: 'team', amount: shareOf(earning, grade) - shareOf(earning, highest) })
      highest = grade
      hasPeer = false
    } else if (grade === highest && !hasPeer) {
      incomes.push({ uid, kind: 'peer', amount: portion(earning, peerShare) })
      hasPeer = true
    }
  }
  const partner = above.find(({ grade }) => grade === levels.length - 1)
  // If several members have the same grade, less than the equity share may be left.
  const left = portion(earning) - sum(incomes.map(({ amount }) => amount))
  if (partner) incomes.push({ uid: partner.uid, kind: 'equity', amount: Math.min(portion(earning, equityShare), left) })
  return incomes.filter(({ amount }) => amount > 0)
}
