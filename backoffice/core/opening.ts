import { slice, type Office } from '../office.ts'
import { dayAt, dayNumbered, type Day } from './calendar.ts'

const opening = slice('opening', (office) => ({ day: dayAt(office.seconds()).number }))

/** The day on which the office opened. Invented records are dated back from this day, so that their dates never change. */
export const openingDay = (office: Office): Day => dayNumbered(opening(office).day)
