import { asTimePasses, type Office } from '../office.ts'
import { move } from './moves.ts'
import { hasOpenCase } from './orders.ts'
import { clockMove } from './patience.ts'
import { staffMoves } from './staff.ts'
import { trade, type Order, type Trade } from './state.ts'
import { decide } from './withdrawals.ts'

function clockMoves(office: Office, order: Order) {
  const name = clockMove(order)
  if (!name || move(office, order, name, 'clock')) order.due = undefined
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
    ...orders
      .filter((order) => isDue(order) && !hasOpenCase(office, order))
      .map((order) => ({ due: order.due!, act: () => clockMoves(office, order) })),
    ...cases.filter(isDue).map((one) => ({ due: one.due!, act: () => staffMoves(office, one) })),
    ...withdrawals.filter(isDue).map((one) => ({ due: one.due!, act: () => decide(office, one) })),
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
