import { dayAfter, dayAt } from '../core/calendar.ts'
import type { Subscription } from './subscriptions.ts'

/** A time of the day as the app writes it. Half past midnight is "24:30", and belongs to the day before. */
const clock = /^(?:0[1-9]|1\d|2[0-4]):[0-5]\d$/

export const isTime = (text = '') => clock.test(text)

function hourOf(text: string): number {
  const [hours, minutes] = text.split(':').map(Number)
  return hours + minutes / 60
}

/** The first moment, from `moment` on, that lies within the hours in which the robot may post. */
export function nextOpening({ startsend_time, endsend_time }: Partial<Subscription>, moment: number): number {
  if (!startsend_time && !endsend_time) return moment
  const opens = startsend_time ? hourOf(startsend_time) : 0
  // Without an end the robot posts until midnight.
  const closes = endsend_time ? hourOf(endsend_time) : opens < 24 ? 24 : 48
  const today = dayAt(moment)
  // The hours of yesterday may last until after midnight.
  const day = [dayAfter(today, -1), today].find((day) => moment < day.at(closes)) ?? dayAfter(today)
  return Math.max(moment, day.at(opens))
}
