import type { Endpoints } from '../endpoints.ts'
import { cityList } from './cities.ts'
import { complaining } from './complaints.ts'
import { mallSuggestions } from './suggestions.ts'
import './designs.ts'

/** What only local shops have: cities, the way there, complaints. Their goods and orders are those of mall and trade. */
export const o2o: Endpoints[] = [cityList, complaining, mallSuggestions]
