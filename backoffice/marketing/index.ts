import type { Endpoints } from '../endpoints.ts'
import { clockIn } from './clock-in/index.ts'
import { coins } from './coins.ts'
import './designs.ts'
import './entries.ts'
import { incomeRanking } from './income-ranking.ts'
import { inviteCampaign } from './invite-campaign.ts'
import { mealPoints } from './meals.ts'
import { moneyTree } from './money-tree.ts'
import { posters } from './posters.ts'
import { redPackets } from './red-packets.ts'
import { signInPoints } from './sign-in.ts'
import { subsidies } from './subsidies/index.ts'
import { taskCentre } from './tasks.ts'
import { wheel } from './wheel.ts'

/** Tasks, games and campaigns: what users do for points, packets and subsidies. */
export const marketing: Endpoints[] = [
  ...[taskCentre, signInPoints, mealPoints],
  ...[wheel, moneyTree, redPackets],
  ...[posters, inviteCampaign, incomeRanking],
  ...[subsidies, clockIn, coins],
]
