import type { User } from '../accounts/users.ts'
import { endpoints, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { fromAbove } from '../from-above.ts'
import { own } from '../own.ts'
import { isWithin, periods } from './periods.ts'

export interface Task {
  name: string
  /** The instruction for the user, in a few words. */
  intro: string
  /** The name of the illustration in the task centre. */
  icon: string
  /** Points for each time. */
  score: number
  /** How often a user can do it each day, or only once ever. */
  count: number | 'once'
  /** Checks whether the user has done it. Without this, the server believes the app. */
  isDone?: (user: User, office: Office) => boolean
  /** How long the user has to stay on the screen, in seconds, if the app measures that. */
  seconds?: number
  /** Another task that completes this one, too. */
  comesWith?: string
  /** Whether another screen shows the task, and not the task centre. */
  isElsewhere?: boolean
}

const tasks: Record<string, Task> = {}

/** Declares tasks for points, by the names that the app uses for them. */
export const declareTasks = (more: Record<string, Task>) => void Object.assign(tasks, more)

/** Gives a user the points for a task. `trade` sets how. */
export const [reward, rewardWith] = fromAbove((_office: Office, _user: User, _type: string, _task: Task): void => {})

const done = slice('tasks', () => ({ all: [] as { uid: number; task: string; time: number }[] }))

/** The daily tasks, or those for once. The tasks with most points come first. */
export const tasksFor = (kind: 'day' | 'once') =>
  Object.entries(tasks)
    .filter(([, { count, isElsewhere }]) => !isElsewhere && (count === 'once') === (kind === 'once'))
    .sort(([, one], [, other]) => other.score * timesOf(other) - one.score * timesOf(one))

export const scoreOf = (task: string) => tasks[task].score

export const timesOf = ({ count }: Task) => (count === 'once' ? 1 : count)

/** How often a user has done a task: today, or ever for tasks that count once. */
export const timesDone = (office: Office, { uid }: User, task: string) => {
  const period = tasks[task].count === 'once' ? {} : periods(office).today
  return done(office).all.filter((entry) => entry.uid === uid && entry.task === task && isWithin(entry.time, period))
    .length
}

/** Credits a task and those that come with it. Returns the points: 0 if the task isn't done, or was credited often enough. */
export function credit(office: Office, user: User, type: string): number {
  const task = tasks[type]
  if (task.isDone?.(user, office) === false || timesDone(office, user, type) >= timesOf(task)) return 0
  done(office).all.push({ uid: user.uid, task: type, time: office.seconds() })
  reward(office, user, type, task)
  const companions = Object.keys(tasks).filter((other) => tasks[other].comesWith === type)
  return companions.reduce((sum, other) => sum + credit(office, user, other), task.score)
}

export const taskPoints = endpoints({
  'user_score/taskCenter': ({ office, user, fields: { type = '' } }) => {
    const task = own(tasks, type)
    if (!user || !task || task.comesWith) return refuse('任务不存在')
    const score = credit(office, user, type)
    return score ? ok({ msg: `${task.name}奖励`, score }) : refuse('任务未完成或已领取')
  },
})
