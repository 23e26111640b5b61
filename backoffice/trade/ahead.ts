import { unsettled, whenSetBack } from '../office.ts'
import { trade } from './state.ts'

whenSetBack((office, now) => {
  const earlier = (time: number) => Math.min(time, now)
  /** What has begun now is due as much earlier. */
  function setBack(one: { due?: number }, began = now) {
    if (one.due) one.due -= began - earlier(began)
  }

  const { orders, cases, withdrawals } = trade(office)
  for (const order of unsettled(orders)) {
    setBack(order, order.since[order.state])
    order.since = Object.fromEntries(Object.entries(order.since).map(([state, time]) => [state, earlier(time)]))
  }
  for (const one of unsettled(cases)) {
    setBack(one, one.steps.at(-1)?.time)
    for (const step of one.steps) step.time = earlier(step.time)
  }
  for (const one of unsettled(withdrawals)) {
    setBack(one, one.time)
    one.time = earlier(one.time)
  }
})
