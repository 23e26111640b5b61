/*
 * Checks the form for goods from the server's record and back, with the price rules in between.
 * Most cases start from a supply price of 100 and a commission of 10%, which make 110.00.
 */
import { expect, it } from 'vitest'
import { capped, dropDeductions, fieldsOf, formOf, objection, reprice, type GoodsTerms } from './form'

const terms: GoodsTerms = {
  mode: '2',
  rate: 5,
  balance: { isOn: true, share: 50 },
  integral: { isOn: true, share: 100 },
}

/**
 * The changes come after `reprice`, so they can break the calculated price. A changed commission
 * needs its own `discount_price`.
 */
const priced = (changes = {}) => {
  const form = formOf({ supply_price: '100', commission: '10', price: '150' })
  reprice(form)
  return Object.assign(form, changes)
}

it('adds the commission to the supply price, and leaves the price empty without one', () => {
  const form = priced({ balance_bai: '40' })
  expect(form.discount_price).toBe('110.00')
  form.supply_price = ''
  reprice(form)
  expect(form).toMatchObject({ discount_price: '', balance_bai: '40' })
  dropDeductions(form)
  expect(form.balance_bai).toBe('')
})

// The price may lie between 110.00 and 111.00. `objection` returns the first problem, so each row
// has to pass the checks before its own.
it.each([
  [{}, undefined],
  [{ discount_price: '111' }, undefined],
  [{ discount_price: '111.01' }, '折扣价格修改有误'],
  [{ discount_price: '109.99' }, '折扣价格修改有误'],
  [{ price: '109.99' }, '商品原价不得小于折扣价格'],
  [{ commission: '3', discount_price: '103' }, '佣金率不得小于5%'],
  [{ balance_bai: '55', integral_bai: '55.01' }, '余额和积分抵扣的总钱不得超过折扣价格'],
])('checks a form with %o', (changes, problem) => {
  expect(objection(priced(changes), terms)).toBe(problem)
})

it('keeps deductions within their share of the price', () => {
  // Half of 110.00 is 55.00. An amount below that stays as typed, without being padded to two
  // decimals.
  expect([capped(priced(), '60', 50), capped(priced(), '54.9', 50)]).toEqual(['55.00', '54.9'])
})

it('sends an unchanged record back as it was', () => {
  const record = { title: '茶', price: '12.00', quota: '2', balance: '1', is_hot: '0', postage_id: '3', stop_time: '0' }
  expect(fieldsOf(formOf(record))).toMatchObject({ ...record, balance: true, is_hot: 0, stop_time: 0 })
})
