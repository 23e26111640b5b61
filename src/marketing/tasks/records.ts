import type { Value } from '@/core'

/** A row of the task centre. */
export interface TaskItem {
  img: string
  title: string
  intro: string
  /** Points for each time. */
  score: Value
  /** 1: done. */
  status: Value
  /** How often it was done today, and how often it counts. */
  finish?: Value
  count?: Value
  /** Seconds that the user has to look at goods. */
  time?: Value
}

/** Tasks by the name under which they are reported. */
export type Tasks = Record<string, TaskItem>

export type TaskKind = 'daily' | 'new'

export interface TaskSignRecord {
  /** 1: the strip is there, and the user is signed in by themselves. */
  status: Value
  issign: boolean
  /** Days in a row. */
  countday: Value
  /** The days of this week: the points that each gave, or 0. */
  list: Value[]
  /** Points of today's sign-in, what a video multiplies them by, and what a further one gives. */
  score: Value
  multiple: Value
  watch: Value
}

export const isDone = ({ status }: TaskItem) => Number(status) === 1

/** How often a task can still be done. One that isn't counted can be done once. */
const timesLeft = ({ count, finish }: TaskItem) => Math.max(0, (Number(count) || 1) - (Number(finish) || 0))

/** What is left of the tasks, and what it gives. */
export function countTasks(tasks: Tasks, kind: TaskKind) {
  const all = Object.values(tasks)
  const open = all.filter((task) => !isDone(task))
  const points = (task: TaskItem) => Number(task.score) * (kind === 'daily' ? timesLeft(task) : 1)
  return {
    open: open.length,
    points: open.reduce((sum, task) => sum + points(task), 0),
    done: all.length - open.length,
    all: all.length,
  }
}
