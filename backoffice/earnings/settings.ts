import { appSettings } from '../core/settings.ts'
import { standing } from '../office.ts'

appSettings({ transfer_type: 1 })
appSettings({ CASH_BALANCE_A: 1 }, 'cash')
appSettings({ status_ios: 1 }, 'agent')
appSettings({ one: 1, two: 1 }, 'condition')

/** When and how users get their money paid out. The least amount is in cents, the fee in per cent. */
export const withdrawal = standing('withdrawal', () => ({
  ...{ isOpen: true, closedBecause: '', least: 100, fee: 0, notice: '', rule: '' },
}))
