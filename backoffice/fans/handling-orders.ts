import { hour } from '../core/calendar.ts'
import { isFan, userByUid } from '../accounts/users.ts'
import type { Office } from '../office.ts'
import { move, type MoveName, type Party } from '../trade/moves.ts'
import { merchantOf } from '../trade/orders.ts'
import { trade, type Order } from '../trade/state.ts'
import type { Habit } from './days.ts'

/**
 * The move that the server makes now in place of somebody without a phone: a fan, or a merchant who doesn't use the app.
 * `undefined` if there is none, or the order hasn't waited long enough.
 */
function next(office: Office, { source, state, since, uid, voucher, store }: Order): [MoveName, Party] | undefined {
  const waited = office.seconds() - (since[state] ?? 0)
  const buyer = userByUid(office, uid)
  const isFans = buyer && isFan(buyer)
  if (state === 'shipped' && isFans && waited > 70 * hour) return ['receive', 'buyer']
  if (state !== 'paid' || waited < 16 * hour) return
  // Fans can't show their code, so the merchant has nothing to scan.
  if (source === 'O' && isFans) return ['use', 'merchant']
  if (voucher?.pickUp) return
  // Merchants who have used the app since the payment send their orders themselves.
  const merchant = merchantOf(office, { store })
  if (!merchant || merchant.seen > since.paid!) return
  return [source === 'O' ? 'use' : 'ship', 'merchant']
}

/** Every evening fans receive their parcels and use their vouchers, and the orders of absent merchants are sent. */
export const handlingOrders: Habit = ({ at }) => [
  {
    time: at(21),
    act(office) {
      for (const order of trade(office).orders) {
        if (!['Z', 'O'].includes(order.source) || !['paid', 'shipped'].includes(order.state)) continue
        const step = next(office, order)
        if (step) move(office, order, ...step)
      }
    },
  },
]
