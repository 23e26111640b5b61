import { day } from '../core/calendar.ts'
import { asTimePasses, unsettled, type Office } from '../office.ts'
import { countFromNow } from './ahead.ts'
import { step, type Details } from './cases.ts'
import { move } from './moves.ts'
import { isOpen } from './orders.ts'
import { casePlan, orderPlan } from './plans.ts'
import { payBack } from './requests.ts'
import { trade, type Case, type Order, type Trade } from './state.ts'
import { decide } from './withdrawals.ts'

/** Tries one thing after the other. Nothing that waits is ever given up: what can't be done now is tried again. */
function tryEach<Name extends string>(
  office: Office,
  one: Order | Case,
  names: Name[],
  act: (name: Name) => string | undefined,
) {
  let problem: string | undefined
  if (names.some((name) => !(problem = act(name)))) return
  office.report(`${names.join()} of ${one.id}`, problem)
  one.due = office.seconds() + day
}

function clockMoves(office: Office, order: Order) {
  const { names = [] } = orderPlan(office, order) ?? {}
  const reason = order.state === 'paid' && order.voucher?.pickUp ? '核销码已过期' : '商家未按时发货'
  tryEach(office, order, names, (name) =>
    name === 'refund' ? payBack(office, order, reason) : move(office, order, name, 'clock'),
  )
}

/** What the operator's people do in a case, for a shop or for who has let their time pass. */
function caseMoves(office: Office, one: Case, order: Order) {
  const { names = [], isLate } = casePlan(office, order, one) ?? {}
  const replacement = { courier: '顺丰速运', number: `SF2${order.id}00${one.id}`, sent: office.seconds() }
  // Whoever lets the time pass has no more say in it.
  const late: Details = { isJudged: true, by: 'service', facts: [['说明', '逾期未处理，由平台代为处理']] }
  tryEach(office, one, names, (name) =>
    step(office, one, name, { ...(name === 'resend' && { replacement }), ...(isLate && late) }),
  )
}

interface Waiting {
  /** Seconds. */
  due: number
  act: () => void
}

type Next = (office: Office, books: Trade) => Waiting | undefined

const others: Next[] = []

/**
 * Declares what else moves money at a time of its own. It gets in line with the moves of orders. What it has done may not
 * be due any more.
 */
export const fallsDue = (next: Next) => void others.push(next)

/** Everything that can fall due, each with what it waits for by now. An order waits for the end of the case about it. */
function waitingIn(office: Office, books: Trade): (() => Waiting | undefined)[] {
  const at = (due: number | undefined, act: () => void) => (due === undefined ? undefined : { due, act })
  const cases = new Map(unsettled(books.cases).map((one) => [one.order, one]))
  return [
    ...unsettled(books.orders).map((order) => {
      const one = cases.get(order.id)
      return () =>
        one && isOpen(one)
          ? at(one.due, () => caseMoves(office, one, order))
          : at(order.due, () => clockMoves(office, order))
    }),
    ...unsettled(books.withdrawals).map((one) => () => at(one.due, () => decide(office, one))),
    ...others.map((next) => () => next(office, books)),
  ]
}

/** Where something belongs in a line whose latest stand first. Of those that are due at once the first one goes first. */
function placeIn(line: Waiting[], { due }: Waiting): number {
  let [from, to] = [0, line.length]
  while (from < to) {
    const middle = (from + to) >> 1
    if (line[middle].due > due) from = middle + 1
    else to = middle
  }
  return from
}

/**
 * Moves on what nobody has moved in time. Each thing happens as of the moment when it was due, the earliest first: the
 * books read the same whether the server was running then or not.
 */
export function passTime(office: Office) {
  // Books that are neither open nor kept anywhere begin up to date.
  if (!office.data.trade && !office.keeper) return
  // Looked at past the slice: who only looks changes nothing that would have to be written.
  const books = (office.data.trade as Trade | undefined) ?? trade(office)
  if (office.isPresent) countFromNow(office, books)

  const now = office.seconds()
  const line: Waiting[] = []
  function lineUp(next: () => Waiting | undefined) {
    const waiting = next()
    if (!waiting || waiting.due > now) return
    const act = () => {
      office.at(waiting.due * 1000, waiting.act)
      lineUp(next)
    }
    line.splice(placeIn(line, waiting), 0, { due: waiting.due, act })
  }
  waitingIn(office, books).forEach(lineUp)
  for (let first = line.pop(); first; first = line.pop()) first.act()
}

asTimePasses(passTime)
