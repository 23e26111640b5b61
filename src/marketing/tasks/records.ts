import type { Value } from '@/core'

/** A row of the task centre. */
export interface TaskItem {
  img: string
  title: string
  intro: string
  /** The points for doing the task once. */
  score: Value
  /** 1: done. */
  status: Value
  /** `finish`: how often the user has done the task today. `count`: how often it brings points. */
  finish?: Value
  count?: Value
  /** How many seconds the user has to look at goods. */
  time?: Value
}

/** Tasks, by the name with which they are reported. */
export type Tasks = Record<string, TaskItem>

export type TaskKind = 'daily' | 'new'

export interface TaskSignRecord {
  /** 1: the page shows the sign-in, and signs the user in automatically. */
  status: Value
  issign: boolean
  /** On how many days in a row the user has signed in. */
  countday: Value
  /** The points of each day of this week. 0: not signed in. */
  list: Value[]
  /**
   * `score`: the points of today's sign-in. `multiple`: the factor for a first video. `watch`: the points for a second
   * one.
   */
  score: Value
  multiple: Value
  watch: Value
}

export const isDone = ({ status }: TaskItem) => Number(status) === 1

/** How often the user can still do a task. Without a `count` it is once. */
const timesLeft = ({ count, finish }: TaskItem) => Math.max(0, (Number(count) || 1) - (Number(finish) || 0))

/** Counts the tasks and those that are left, with the points that these can still bring. */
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
