import { expect, it } from 'vitest'
import { clockInTimes } from './records'

const at = (date: number, hour: number) => new Date(2026, 4, date, 0, hour * 60).getTime() / 1000
const record = (time: number) => {
  const totals = { price: 0, clock_price: 0, play: 0, success: 0 }
  return { ...totals, time, begintime: at(9, 5), endtime: at(9, 9) }
}

it.each<[name: string, signedUp: number, status: string, now: number, opens?: number]>([
  ['today', at(9, 7), '0', at(9, 8), at(10, 5)],
  ['yesterday, before the end of clocking in', at(8, 20), '0', at(9, 8), at(9, 5)],
  ['yesterday, after the end of clocking in', at(8, 20), '0', at(9, 9)],
  ['yesterday, if the user has clocked in', at(8, 20), '1', at(9, 8)],
  ['two days ago', at(7, 20), '0', at(9, 8)],
])('finds when the user can clock in after a sign-up %s', (_, create_time, status, now, opens) => {
  expect(clockInTimes({ create_time, status, price: 1, finally_time: 0 }, record(now))?.opens).toBe(opens)
})

it('counts the days by the server’s midnight, also on a phone in another time zone', () => {
  // At the server, the sign-up was in the evening and now it is the next morning. On the phone both are on the same
  // day.
  const zone = 9 * 60 - new Date().getTimezoneOffset()
  const morning = { ...record(at(8, 20.5)), begintime: at(8, 20), endtime: at(9, 0), zone }
  const signUp = { create_time: at(8, 11), status: '0', price: 1, finally_time: 0 }
  expect(clockInTimes(signUp, morning)?.opens).toBe(at(8, 20))
})
