import { declareTasks } from '../core/tasks.ts'

declareTasks({ sunburn: { name: '晒单', score: 20, count: 1 } })
