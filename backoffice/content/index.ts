import './entries.ts'
import { school } from './school.ts'
import { square } from './square.ts'
import { talentArticles } from './talents.ts'

/** What the operator has for its users to read, and what they show each other. */
export const content = [school, square, talentArticles]
