import type { Endpoints } from '../endpoints.ts'
import './entries.ts'
import { posters } from './posters.ts'
import './tasks.ts'

/** Tasks, games and campaigns: what users do for points, packets and subsidies. */
export const marketing: Endpoints[] = [posters]
