import { expect, it } from 'vitest'
import { allUsers } from '../accounts/users.ts'
import { Office } from '../office.ts'
import { incomesFrom } from './incomes.ts'
import { takingsOf } from './moves.ts'
import type { Order } from './state.ts'

/**
 * Who earns by a sale with a commission of 20 yuan. The number is the place in the line: 0 is the buyer, 1 the inviter.
 */
function incomes(grades: number[]) {
  const office = new Office()
  const line = allUsers(office).slice(1, grades.length + 1)
  line.forEach((user, place) => Object.assign(user, { grade: grades[place], inviter: line[place + 1]?.uid ?? 0 }))
  return incomesFrom(office, line[0], { paid: 10_000, rate: 0.2 }).map(
    ({ uid, kind, amount }) => `${line.findIndex((user) => user.uid === uid)} ${kind} ${amount}`,
  )
}

it.each([
  ['nobody', [0], ['0 own 800']],
  ['higher grades', [0, 1, 3], ['0 own 800', '1 team 300', '2 team 600', '2 equity 40']],
  ['equals, of whom the next one earns', [1, 1, 1], ['0 own 1100', '1 peer 100']],
  ['lower grades', [2, 0, 1], ['0 own 1400']],
  [
    'so many that nothing is left',
    [0, 1, 1, 2, 2, 3, 3],
    ['0 own 800', '1 team 300', '2 peer 100', '3 team 300', '4 peer 100', '5 team 300', '6 peer 100'],
  ],
])('shares out what a sale brings in when the buyer was invited by %s', (_, grades, expected) => {
  expect(incomes(grades)).toEqual(expected)
})

it('leaves a shop what neither the operator nor its sellers get', () => {
  const sum = { price: 9000, goods: 9000, postage: 1000, coupon: 500, balance: 0, points: 0 }
  const incomes = (['own', 'live', 'shop'] as const).map((kind) => ({ uid: 1, kind, amount: 300 }))
  expect(takingsOf({ sum, fee: 2000, incomes } as Order)).toBe(6900)
})
