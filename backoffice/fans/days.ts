import { lastDays, minute, type Day } from '../core/calendar.ts'
import { saveAfter, slice, type Office } from '../office.ts'
import type { TimedAction } from '../trade/stories.ts'
import { filming } from './filming.ts'
import { joining } from './joining.ts'
import { posting } from './posting.ts'
import { handlingOrders } from './handling-orders.ts'
import { shopping } from './shopping.ts'

/*
 * Fans have no phone: the server plays them. They do a few things each day, through the same functions as all other users.
 * So lists always have something new.
 */

/**
 * Plans what fans do on a day. The times are the same each time it is called. `act` chooses the fan and the goods only when
 * it runs, because earlier actions may have changed them.
 */
export type Habit = (day: Day) => TimedAction[]

const habits: Habit[] = [joining, shopping, handlingOrders, posting, filming]

/** If the server was off for longer, only so many days are made up for. */
const mostDays = 31

const progress = slice('fans', (office) => ({ until: office.seconds() }))

/** Runs what the fans have planned since the last call. */
export function playFans(office: Office) {
  const known = progress(office)
  const now = office.seconds()
  if (now < known.until) return
  const actions = lastDays(office, mostDays)
    .filter((day) => day.at(24) > known.until)
    .flatMap((day) => habits.flatMap((habit) => habit(day)))
    .filter(({ time }) => time > known.until && time <= now)
    .sort((one, other) => one.time - other.time)
  for (const { time, act } of actions)
    office.at(time * 1000, () => {
      office.catchUp()
      try {
        act(office)
      } catch (failure) {
        office.report('fans', failure)
      }
    })
  known.until = now
}

const pause = 5 * minute * 1000

/** Plays the fans every few minutes as long as the server runs. First it plays the time in which the server was off. */
export async function wakeFans(office: Office) {
  await saveAfter(office, async () => playFans(office)).catch((failure) => office.report('fans', failure))
  setTimeout(() => void wakeFans(office), pause).unref()
}
