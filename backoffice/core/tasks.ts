import type { User } from '../accounts/users.ts'
import { endpoints, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { fromAbove } from '../from-above.ts'
import { own } from '../own.ts'
import { isWithin, periods } from './periods.ts'

export interface Task {
  name: string
  /** What there is to do, in a few words. */
  intro: string
  /** Its illustration in the task centre. */
  icon: string
  /** Points for each time. */
  score: number
  /** How often a day, or once for ever. */
  count: number | 'once'
  /** What must be true before the task counts as done. */
  isDone?: (user: User, office: Office) => boolean
  /** How long it takes, in seconds, where the app has to measure that. */
  seconds?: number
  /** The task that brings this one along: there is nothing else to do for it. */
  comesWith?: string
  /** The task centre leaves it out: another screen tells of it. */
  isElsewhere?: boolean
}

const tasks: Record<string, Task> = {}

/** Declares what users do for points, by the name under which the app reports it. */
export const declareTasks = (more: Record<string, Task>) => void Object.assign(tasks, more)

/** Brings the points for a task to a user. The books do so, which stand above. */
export const [reward, rewardWith] = fromAbove((_office: Office, _user: User, _type: string, _task: Task): void => {})

const done = slice('tasks', () => ({ all: [] as { uid: number; task: string; time: number }[] }))

/** Those for every day, or those that count once. What is worth most comes first. */
export const tasksFor = (kind: 'day' | 'once') =>
  Object.entries(tasks)
    .filter(([, { count, isElsewhere }]) => !isElsewhere && (count === 'once') === (kind === 'once'))
    .sort(([, one], [, other]) => other.score * timesOf(other) - one.score * timesOf(one))

/** Points for each time. */
export const scoreOf = (task: string) => tasks[task].score

export const timesOf = ({ count }: Task) => (count === 'once' ? 1 : count)

/** How often a user has done a task: today, or ever when it counts once. */
export const timesDone = (office: Office, { uid }: User, task: string) => {
  const period = tasks[task].count === 'once' ? {} : periods(office).today
  return done(office).all.filter((entry) => entry.uid === uid && entry.task === task && isWithin(entry.time, period))
    .length
}

/** Credits a task, and those that come with it, unless it isn't done or was credited often enough. Gives the points. */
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
