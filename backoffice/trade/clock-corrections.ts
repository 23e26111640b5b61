import { unfrozen, whenSetBack, whenSetForward, type Office } from '../office.ts'
import { trade } from './state.ts'

/** Corrects the dates of everything that isn't over yet. Each deadline moves by as much as the start of the wait. */
function redate(office: Office, right: (time: number) => number) {
  const moveDue = (record: { due?: number }, began = 0) => {
    if (record.due) record.due += right(began) - began
  }
  const { orders, cases, withdrawals } = trade(office)
  for (const order of unfrozen(orders)) {
    const { state, since, voucher } = order
    moveDue(order, since[state])
    if (voucher?.until) voucher.until += right(since.paid!) - since.paid!
    order.since = Object.fromEntries(Object.entries(since).map(([state, time]) => [state, right(time)]))
  }
  for (const claim of unfrozen(cases)) {
    moveDue(claim, claim.steps.at(-1)?.time)
    for (const step of claim.steps) step.time = right(step.time)
  }
  for (const withdrawal of unfrozen(withdrawals)) {
    moveDue(withdrawal, withdrawal.time)
    withdrawal.time = right(withdrawal.time)
  }
}

whenSetBack((office, now) => redate(office, (time) => Math.min(time, now)))

whenSetForward((office, { from, to, by }) => redate(office, (time) => (time >= from && time <= to ? time + by : time)))
