import { hour } from '../core/calendar.ts'
import { isFan, userByUid } from '../accounts/users.ts'
import type { Office } from '../office.ts'
import { move, type MoveName, type Party } from '../trade/moves.ts'
import { merchantOf } from '../trade/orders.ts'
import { trade, type Order } from '../trade/state.ts'
import type { Habit } from './days.ts'

/** What has waited long enough of what others than people with a phone have to do, and who does it. */
function next(office: Office, { source, state, since, uid, voucher, store }: Order): [MoveName, Party] | undefined {
  const waited = office.seconds() - (since[state] ?? 0)
  const buyer = userByUid(office, uid)
  const isFans = buyer && isFan(buyer)
  if (state === 'shipped' && isFans && waited > 70 * hour) return ['receive', 'buyer']
  if (state !== 'paid' || waited < 16 * hour) return
  // No merchant can scan the code of a fan, whether the fan comes to the shop or waits at home.
  if (source === 'O' && isFans) return ['use', 'merchant']
  if (voucher?.pickUp) return
  // Merchants who haven't looked in since are played as in the months before.
  const merchant = merchantOf(office, { store })
  if (!merchant || merchant.seen > since.paid!) return
  return [source === 'O' ? 'use' : 'ship', 'merchant']
}

/** In the evening parcels are opened, fans have been where they had something to fetch, and absent merchants have helpers. */
export const serving: Habit = ({ at }) => [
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
