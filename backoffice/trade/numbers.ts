import type { Office } from '../office.ts'
import { nextId, trade } from './state.ts'

/** The number of the next order: date and time, then six digits. */
export function orderNumber(office: Office): string {
  const date = new Date(office.now())
  const parts = [date.getFullYear(), date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes()]
  return (
    parts.map((part) => String(part).padStart(2, '0')).join('') + String(nextId(trade(office).orders)).padStart(6, '0')
  )
}
