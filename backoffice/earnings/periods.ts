import { periods } from '../core/periods.ts'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import type { Period } from '../trade/earnings.ts'

/** A period by the name that a call gives it. Some write last month as two words; without a name all time is meant. */
export function periodNamed(office: Office, name = ''): Period {
  const { today, yesterday, month, lastMonth } = periods(office)
  const named: Record<string, Period> = {
    today: { from: today },
    yesterday: { from: yesterday, to: today },
    month: { from: month },
    lastmonth: { from: lastMonth, to: month },
  }
  return own(named, name.replace(' ', '')) ?? {}
}
