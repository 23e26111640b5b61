/*
 * Checks how an amount is read from a code's text, and how a price of 5000 cents is split between
 * balance, points and the rest.
 */
import { expect, it } from 'vitest'
import { amountOf, largestDeductions, splitAmount, type CounterTerms } from './amount'

// Only the part after the last comma counts, so a comma in the shop's name changes nothing.
it.each([
  ['MerchantMoneyCodea.example,6,501,茶铺,a.webp,50', '50'],
  ['MerchantMoneyCodea.example,6,501,茶,铺,a.webp,1234.56', '1234.56'],
  ['MerchantMoneyCodea.example,6,501,茶铺,a.webp,0', ''],
  ['MerchantMoneyCodea.example,6,501,茶铺,a.webp', ''],
])('finds in the code %s the amount "%s"', (code, amount) => expect(amountOf(code)).toBe(amount))

const terms: CounterTerms = {
  balance: 1,
  integral: 1,
  balance_bai: 10,
  integral_bai: 10,
  money: '20.00',
  score: 600,
  inte: 0.01,
  shopname: '茶铺',
}

it.each<[string, Partial<CounterTerms>, balance: number, points: number]>([
  ['the shares that the merchant allows', {}, 500, 500],
  ['no more than the payer has', { money: '3.00', score: 300 }, 300, 300],
  ['no points if a point has no value', { inte: 0 }, 500, 0],
])('allows as deductions %s', (_, more, balance, points) =>
  expect(largestDeductions(5000, { ...terms, ...more })).toEqual({ balance, points }),
)

it('uses points only for the rest after the balance', () => {
  // Both shares allow 4000 cents and the payer has more of each, so only the balance's 4000 can
  // push the points down to 1000.
  const all = { ...terms, balance_bai: 80, integral_bai: 80, money: 100, score: 9000 }
  expect(splitAmount(5000, all, { balance: true, points: true })).toEqual({ balance: 4000, points: 1000, due: 0 })
  expect(splitAmount(5000, all, { balance: false, points: true })).toEqual({ balance: 0, points: 4000, due: 1000 })
})
