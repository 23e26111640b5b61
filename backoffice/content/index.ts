import { declareTasks } from '../core/tasks.ts'
import './entries.ts'
import { school } from './school.ts'
import { talentArticles } from './talents.ts'

declareTasks({ sunburn: { name: '晒单', score: 20, count: 1 } })

/** What the operator has for its users to read. */
export const content = [school, talentArticles]
