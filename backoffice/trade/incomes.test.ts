import { expect, it } from 'vitest'
import { allUsers } from '../accounts/users.ts'
import { Office } from '../office.ts'
import { incomesFrom } from './incomes.ts'
import { takingsOf } from './moves.ts'
import type { Order } from './state.ts'

/**
 * The incomes from a sale with a commission of 20 yuan. Each begins with the number of the user: 0 is the buyer, 1 the
 * inviter, 2 the inviter's inviter.
 */
function incomes(grades: number[]) {
  const office = new Office()
  const line = allUsers(office).slice(1, grades.length + 1)
  line.forEach((user, index) => Object.assign(user, { grade: grades[index], inviter: line[index + 1]?.uid ?? 0 }))
  return incomesFrom(office, line[0], { paid: 10_000, rate: 0.2 }).map(
    ({ uid, kind, amount }) => `${line.findIndex((user) => user.uid === uid)} ${kind} ${amount}`,
  )
}

it.each([
  ['nobody', [0], ['0 own 800']],
  ['higher grades', [0, 1, 3], ['0 own 800', '1 team 300', '2 team 600', '2 equity 40']],
  ['users of the same grade, of whom only the first earns', [1, 1, 1], ['0 own 1100', '1 peer 100']],
  ['lower grades', [2, 0, 1], ['0 own 1400']],
  [
    'so many users that nothing is left for the last',
    [0, 1, 1, 2, 2, 3, 3],
    ['0 own 800', '1 team 300', '2 peer 100', '3 team 300', '4 peer 100', '5 team 300', '6 peer 100'],
  ],
])('shares the commission of a sale if the buyer was invited by %s', (_, grades, expected) => {
  expect(incomes(grades)).toEqual(expected)
})

it('pays a shop the price without the operator’s fee and the shares of its sellers', () => {
  const sum = { price: 9000, goods: 9000, postage: 1000, coupon: 500, balance: 0, points: 0 }
  const incomes = (['own', 'live', 'shop'] as const).map((kind) => ({ uid: 1, kind, amount: 300 }))
  expect(takingsOf({ sum, fee: 2000, incomes } as Order)).toBe(6900)
})
