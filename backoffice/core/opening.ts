import { slice, type Office } from '../office.ts'
import { dayAt, dayNumbered, type Day } from './calendar.ts'

const opening = slice('opening', (office) => ({ day: dayAt(office.seconds()).number }))

/** The day on which the office opened. What was made up for the time before is dated from it, so that it keeps its dates. */
export const openingDay = (office: Office): Day => dayNumbered(opening(office).day)
