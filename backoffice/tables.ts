import { accounts } from './accounts/index.ts'
import { content } from './content/index.ts'
import { core } from './core/index.ts'
import { earnings } from './earnings/index.ts'
import type { Endpoints } from './endpoints.ts'
import { goods } from './goods/index.ts'
import { live } from './live/index.ts'
import { mall } from './mall/index.ts'
import { marketing } from './marketing/index.ts'
import { merchants } from './merchant/index.ts'
import { messages } from './messages/index.ts'
import { o2o } from './o2o/index.ts'
import { orders } from './orders/index.ts'
import { rebate } from './rebate/index.ts'
import { robot } from './robot/index.ts'
import { sharing } from './sharing/index.ts'
import { specials } from './specials/index.ts'
import './shell/index.ts'
import './past/index.ts'

/** All endpoints. The `index.ts` of a folder exports its tables, and loads its settings, tasks, page designs and entries. */
export const tables: Endpoints[] = [
  core,
  accounts,
  content,
  earnings,
  goods,
  live,
  mall,
  marketing,
  merchants,
  messages,
  o2o,
  orders,
  rebate,
  robot,
  sharing,
  specials,
].flat()
