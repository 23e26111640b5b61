import './entries.ts'
import { school } from './school.ts'
import { square } from './square.ts'
import { talentArticles } from './talents.ts'

/** Articles, lessons, and the users' posts about their purchases. */
export const content = [school, square, talentArticles]
