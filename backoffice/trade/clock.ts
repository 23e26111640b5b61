import { day } from '../core/calendar.ts'
import { asTimePasses, unfrozen, type Office } from '../office.ts'
import './closed-shops.ts'
import { step, type Details } from './cases.ts'
import { move } from './moves.ts'
import { isOpen } from './orders.ts'
import { casePlan, orderPlan } from './plans.ts'
import { payBack } from './requests.ts'
import { trade, type Case, type Order, type Trade } from './state.ts'
import { decide } from './withdrawals.ts'

/** Does the first of these steps that is possible. If none is, it tries again a day later. */
function tryEach<Name extends string>(
  office: Office,
  record: Order | Case,
  names: Name[],
  act: (name: Name) => string | undefined,
) {
  let problem: string | undefined
  if (names.some((name) => !(problem = act(name)))) return
  office.report(`${names.join()} of ${record.id}`, problem)
  record.due = office.seconds() + day
}

function clockMoves(office: Office, order: Order) {
  const { names = [] } = orderPlan(office, order) ?? {}
  const reason = order.state === 'paid' && order.voucher?.pickUp ? '核销码已过期' : '商家未按时发货'
  tryEach(office, order, names, (name) =>
    name === 'refund' ? payBack(office, order, reason) : move(office, order, name, 'clock'),
  )
}

/** Moves a case on for the operator's staff, or because somebody has missed a deadline. */
function caseMoves(office: Office, claim: Case, order: Order) {
  const { names = [], isLate } = casePlan(office, order, claim) ?? {}
  const replacement = { courier: '顺丰速运', number: `SF2${order.id}00${claim.id}`, sent: office.seconds() }
  // After a missed deadline the merchant can't refuse any more.
  const late: Details = { isJudged: true, by: 'service', facts: [['说明', '逾期未处理，由平台代为处理']] }
  tryEach(office, claim, names, (name) =>
    step(office, claim, name, { ...(name === 'resend' && { replacement }), ...(isLate && late) }),
  )
}

/** An action that is due at a certain time. Afterwards it may be due again later. */
interface Task {
  /** In seconds. `undefined` while it waits for nothing. */
  due: () => number | undefined
  act: () => void
}

interface TaskSource {
  due: (office: Office, books: Trade) => number | undefined
  act: (office: Office, books: Trade) => void
}

const taskSources: TaskSource[] = []

/** Declares other actions that move money at a certain time. They run in order of time with the moves of orders. */
export const fallsDue = (other: TaskSource) => void taskSources.push(other)

/** Everything that can fall due. While an order has an open case, the case counts and not the order. */
function tasksIn(office: Office, books: Trade): Task[] {
  const cases = new Map(unfrozen(books.cases).map((claim) => [claim.order, claim]))
  function openCase({ id }: Order) {
    const claim = cases.get(id)
    return claim && isOpen(claim) ? claim : undefined
  }
  return [
    ...unfrozen(books.orders).map((order) => ({
      due: () => (openCase(order) ?? order).due,
      act() {
        const claim = openCase(order)
        if (claim) caseMoves(office, claim, order)
        else clockMoves(office, order)
      },
    })),
    ...unfrozen(books.withdrawals).map((withdrawal) => ({
      due: () => withdrawal.due,
      act: () => decide(office, withdrawal),
    })),
    ...taskSources.map(({ due, act }) => ({ due: () => due(office, books), act: () => act(office, books) })),
  ]
}

/**
 * Does everything that has fallen due, the earliest first, and dates it to the moment when it was due. So the books are
 * the same if the server was off at that time.
 */
export function passTime(office: Office) {
  // In unit tests, books that nobody has read yet are made up to date when they are first read.
  if (!office.data.trade && !office.keeper) return
  const now = office.seconds()
  /** What is due by now, the latest first. */
  const line: { due: number; task: Task }[] = []
  function lineUp(task: Task) {
    const due = task.due() ?? Infinity
    if (due <= now) line.splice(line.findLastIndex((other) => other.due > due) + 1, 0, { due, task })
  }

  tasksIn(office, trade.look(office)).forEach(lineUp)
  for (let first = line.pop(); first; first = line.pop()) {
    office.at(first.due * 1000, first.task.act)
    lineUp(first.task)
  }
}

asTimePasses(passTime)
