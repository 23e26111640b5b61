import { lastDays, minute, type Day } from '../core/calendar.ts'
import { saveAfter, slice, whenSetBack, type Office } from '../office.ts'
import type { TimedAction } from '../trade/stories.ts'
import { filming } from './filming.ts'
import { joining } from './joining.ts'
import { posting } from './posting.ts'
import { serving } from './serving.ts'
import { shopping } from './shopping.ts'

/*
 * The fans whom nobody plays go on living while the server runs, by the same functions as everybody else: a little each day,
 * so that nothing stands still and nothing swells.
 */

/**
 * What happens on a day and when: the same whenever one asks. Whom it is about is seen when its time has come, for the
 * hours before may not have been lived yet.
 */
export type Habit = (day: Day) => TimedAction[]

const habits: Habit[] = [joining, shopping, serving, posting, filming]

/** After a longer pause only the last days are made up for. */
const mostDays = 31

const lived = slice('fans', (office) => ({ until: office.seconds() }))

whenSetBack((office, now) => {
  lived(office).until = Math.min(lived(office).until, now)
})

/** Lives on up to now. */
export function liveOn(office: Office) {
  const known = lived(office)
  const now = office.seconds()
  if (now < known.until) return
  const deeds = lastDays(office, mostDays)
    .filter((day) => day.at(24) > known.until)
    .flatMap((day) => habits.flatMap((habit) => habit(day)))
    .filter(({ time }) => time > known.until && time <= now)
    .sort((one, other) => one.time - other.time)
  for (const { time, act } of deeds)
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

/** Makes up for the time in which the server was off, and has the fans there as long as it runs. */
export async function wakeFans(office: Office) {
  await saveAfter(office, async () => liveOn(office)).catch((failure) => office.report('fans', failure))
  setTimeout(() => void wakeFans(office), pause).unref()
}
