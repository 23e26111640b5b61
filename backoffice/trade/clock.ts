import { day } from '../core/calendar.ts'
import { asTimePasses, unsettled, type Office } from '../office.ts'
import { step, type Details } from './cases.ts'
import { move } from './moves.ts'
import { findOrder, hasOpenCase } from './orders.ts'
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
function caseMoves(office: Office, one: Case) {
  const order = findOrder(office, one.order)
  // A damaged disk may have cost it.
  if (!order) return void delete one.due
  const { names = [], isLate } = casePlan(office, order, one) ?? {}
  const replacement = { courier: '顺丰速运', number: `SF2${order.id}00${one.id}`, sent: office.seconds() }
  // Whoever lets the time pass has no more say in it.
  const late: Details = { isJudged: true, by: 'service', facts: [['说明', '逾期未处理，由平台代为处理']] }
  tryEach(office, one, names, (name) =>
    step(office, one, name, { ...(name === 'resend' && { replacement }), ...(isLate && late) }),
  )
}

interface Due {
  due?: number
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

/** What is due next, of everything that waits for the clock; nothing when all is done that should be by now. */
function nextDue(office: Office): Waiting | undefined {
  const now = office.seconds()
  // Looked at past the slice: who only looks changes nothing that would have to be written.
  const books = (office.data.trade as Trade | undefined) ?? trade(office)
  const { orders, cases, withdrawals } = books
  const isDue = ({ due }: Due) => due !== undefined && due <= now
  const waiting: Waiting[] = [
    ...unsettled(orders)
      .filter((order) => isDue(order) && !hasOpenCase(office, order))
      .map((order) => ({ due: order.due!, act: () => clockMoves(office, order) })),
    ...unsettled(cases)
      .filter(isDue)
      .map((one) => ({ due: one.due!, act: () => caseMoves(office, one) })),
    ...unsettled(withdrawals)
      .filter(isDue)
      .map((one) => ({ due: one.due!, act: () => decide(office, one) })),
    ...others.flatMap((next) => next(office, books) ?? []).filter(isDue),
  ]
  return waiting.reduce<Waiting | undefined>((first, one) => (first && first.due <= one.due ? first : one), undefined)
}

/**
 * Moves on what nobody has moved in time. Each thing happens as of the moment when it was due, the earliest first: the
 * books read the same whether the server was running then or not.
 */
export function passTime(office: Office) {
  // Books that are neither open nor kept anywhere begin up to date.
  if (!office.data.trade && !office.keeper) return
  for (let next = nextDue(office); next; next = nextDue(office)) office.at(next.due * 1000, next.act)
}

asTimePasses(passTime)
