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

/** What is due next, of everything that waits for the clock; nothing when all is done that should be by now. */
function nextDue(office: Office): { due: number; act: () => void } | undefined {
  const now = office.seconds()
  // Looked at past the slice: who only looks changes nothing that would have to be written.
  const { orders, cases, withdrawals } = (office.data.trade as Trade | undefined) ?? trade(office)
  const isDue = ({ due }: Due) => due !== undefined && due <= now
  const waiting = [
    ...orders
      .filter((order) => isDue(order) && !hasOpenCase(office, order))
      .map((order) => ({ due: order.due!, act: () => clockMoves(office, order) })),
    ...cases.filter(isDue).map((one) => ({ due: one.due!, act: () => staffMoves(office, one) })),
    ...withdrawals.filter(isDue).map((one) => ({ due: one.due!, act: () => decide(office, one) })),
  ]
  return waiting.reduce<(typeof waiting)[number] | undefined>(
    (first, one) => (first && first.due <= one.due ? first : one),
    undefined,
  )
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
