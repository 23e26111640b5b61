import type { Endpoints } from '../endpoints.ts'
import './designs.ts'
import './entries.ts'
import { mealPoints } from './meals.ts'
import { posters } from './posters.ts'
import { signInPoints } from './sign-in.ts'
import { taskCentre } from './tasks.ts'

/** Tasks, games and campaigns: what users do for points, packets and subsidies. */
export const marketing: Endpoints[] = [taskCentre, signInPoints, mealPoints, posters]
