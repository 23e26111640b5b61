import type { Endpoints } from '../endpoints.ts'
import { cityList } from './cities.ts'
import { complaining } from './complaints.ts'
import { mallSuggestions } from './suggestions.ts'
import './designs.ts'

/**
 * The endpoints for local shops alone: cities, complaints and search words. The folder `mall` has their goods and
 * orders.
 */
export const o2o: Endpoints[] = [cityList, complaining, mallSuggestions]
