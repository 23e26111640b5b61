import type { User } from '../accounts/users.ts'
import { endpoints, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { book } from '../trade/books.ts'
import { periods } from './periods.ts'

export interface Task {
  name: string
  /** Points for each time. */
  score: number
  /** How often a day, or once for ever. */
  count: number | 'once'
  /** What must be true before the task counts as done. */
  isDone?: (user: User, office: Office) => boolean
}

const tasks: Record<string, Task> = {}

/** Declares what users do for points, by the name under which the app reports it. */
export const declareTasks = (more: Record<string, Task>) => void Object.assign(tasks, more)

const done = slice('tasks', () => ({ all: [] as { uid: number; task: string; time: number }[] }))

/** How often a user has done a task: today, or ever when it counts once. */
export const timesDone = (office: Office, { uid }: User, task: string) => {
  const since = tasks[task].count === 'once' ? 0 : periods(office).today
  return done(office).all.filter((entry) => entry.uid === uid && entry.task === task && entry.time >= since).length
}

export const taskPoints = endpoints({
  'user_score/taskCenter': ({ office, user, fields: { type = '' } }) => {
    const task = own(tasks, type)
    if (!user || !task) return refuse('任务不存在')
    const times = task.count === 'once' ? 1 : task.count
    if (task.isDone?.(user, office) === false || timesDone(office, user, type) >= times)
      return refuse('任务未完成或已领取')

    done(office).all.push({ uid: user.uid, task: type, time: office.seconds() })
    book(office, user, { purse: 'points', amount: task.score, name: task.name, about: { task: type } })
    return ok({ msg: `${task.name}奖励`, score: task.score })
  },
})
