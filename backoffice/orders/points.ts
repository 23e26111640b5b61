import { endpoints, forUser } from '../endpoints.ts'
import { page } from '../goods/paging.ts'
import { billsOf } from '../trade/books.ts'

export const pointsLedger = endpoints({
  /** The app tells by the name whether points came or went. */
  'user_score/index': forUser(({ office, user, fields }) =>
    page(billsOf(office, user, 'points'), fields, 20, ({ name, amount, time }) => ({
      name,
      score: Math.abs(amount),
      create_time: time,
    })),
  ),
})
