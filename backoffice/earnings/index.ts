import { paidOrders } from './paid-orders.ts'
import { fans } from './fans.ts'
import { levelling } from './levelling.ts'
import { reports } from './reports.ts'
import { rousing } from './rousing.ts'
import { textAccount } from './text-account.ts'
import { wallet } from './wallet.ts'
import './entries.ts'
import './settings.ts'

/** The endpoints for income, fans, levels and the wallet. */
export const earnings = [reports, wallet, paidOrders, fans, levelling, rousing, textAccount]
