import { day } from '../core/calendar.ts'
import { asTimePasses, unfrozen, type Office } from '../office.ts'
import './ahead.ts'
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

/** What happens by itself at its time. Once it has happened, it may be due again. */
interface Waiting {
  /** Seconds; nothing while it waits for nothing. */
  due: () => number | undefined
  act: () => void
}

interface Other {
  due: (office: Office, books: Trade) => number | undefined
  act: (office: Office, books: Trade) => void
}

const others: Other[] = []

/** Declares what else moves money at a time of its own. It gets in line with the moves of orders. */
export const fallsDue = (other: Other) => void others.push(other)

/** Everything that can fall due. An order waits for the end of the case about it. */
function waitingIn(office: Office, books: Trade): Waiting[] {
  const cases = new Map(unfrozen(books.cases).map((one) => [one.order, one]))
  function openCase({ id }: Order) {
    const one = cases.get(id)
    return one && isOpen(one) ? one : undefined
  }
  return [
    ...unfrozen(books.orders).map((order) => ({
      due: () => (openCase(order) ?? order).due,
      act() {
        const one = openCase(order)
        if (one) caseMoves(office, one, order)
        else clockMoves(office, order)
      },
    })),
    ...unfrozen(books.withdrawals).map((one) => ({ due: () => one.due, act: () => decide(office, one) })),
    ...others.map(({ due, act }) => ({ due: () => due(office, books), act: () => act(office, books) })),
  ]
}

/**
 * Moves on what nobody has moved in time. Each thing happens as of the moment when it was due, the earliest first: the
 * books read the same whether the server was running then or not.
 */
export function passTime(office: Office) {
  // Books that are neither open nor kept anywhere begin up to date.
  if (!office.data.trade && !office.keeper) return
  const now = office.seconds()
  /** What is due by now, the earliest last. */
  const line: { due: number; one: Waiting }[] = []
  function lineUp(one: Waiting) {
    const due = one.due() ?? Infinity
    if (due <= now) line.splice(line.findLastIndex((other) => other.due > due) + 1, 0, { due, one })
  }

  waitingIn(office, trade.look(office)).forEach(lineUp)
  for (let first = line.pop(); first; first = line.pop()) {
    office.at(first.due * 1000, first.one.act)
    lineUp(first.one)
  }
}

asTimePasses(passTime)
