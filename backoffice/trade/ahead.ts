import { unsettled, type Office } from '../office.ts'
import { trade, type Trade } from './state.ts'

/**
 * A clock that was ahead may have been put right. What began by it and still waits has begun now, and is due as much earlier:
 * otherwise it would wait until that time has really come.
 */
export function countFromNow(office: Office, { orders, cases, withdrawals }: Trade) {
  const now = office.seconds()
  /** Says whether there was anything to set back. */
  function setBack(one: { due?: number }, began = 0) {
    if (began <= now) return false
    // What changes has to be written.
    trade(office)
    if (one.due) one.due -= began - now
    return true
  }
  const earlier = (time: number) => Math.min(time, now)

  for (const order of unsettled(orders))
    if (setBack(order, order.since[order.state]))
      order.since = Object.fromEntries(Object.entries(order.since).map(([state, time]) => [state, earlier(time)]))
  for (const one of unsettled(cases))
    if (setBack(one, one.steps.at(-1)?.time)) for (const step of one.steps) step.time = earlier(step.time)
  for (const one of unsettled(withdrawals)) if (setBack(one, one.time)) one.time = now
}
