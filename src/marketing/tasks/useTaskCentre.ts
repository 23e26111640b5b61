import { reactive } from 'vue'
import { askQuietly, settle, watchTaskVideos, type Value } from '@/core'
import { on } from '@/engine/page'
import type { TaskKind, Tasks } from './records'

/** Something that is to be had for points. */
export interface PointsGoods {
  id: Value
  img: string
  title: string
  score: Value
}

/** Points, tasks and what points buy. Each part comes by itself, and stays as it is when its call fails. */
export function useTaskCentre() {
  const centre = reactive({
    score: undefined as Value | undefined,
    /** Nothing until the first answer, or until it is known that none comes. */
    tasks: undefined as Record<TaskKind, Tasks> | undefined,
    goods: [] as PointsGoods[],
    getScore,
  })

  async function getScore() {
    const known = await askQuietly<{ score: Value }>('score_goods/index')
    if (known) centre.score = known.score
  }

  async function getTaskWelFare() {
    const lists = await askQuietly<Partial<Record<TaskKind, Tasks>>>('daily_task/missionCenter')
    if (lists || !centre.tasks) centre.tasks = { daily: lists?.daily ?? {}, new: lists?.new ?? {} }
    // Who sees what has counted does the rest anew, even if no answer came to the last time.
    if (lists) settle('user_score/taskCenter')
  }

  async function getScoreList() {
    centre.goods = (await askQuietly<PointsGoods[]>('score_goods/scoreGoods', { page: 1 })) ?? []
  }

  function reload() {
    void getScore()
    void getTaskWelFare()
  }

  // Wherever a task was done, this page hears of it. Points are spent elsewhere, too, and games have some of their own.
  on('taskNumChange', reload)
  on('viewappear', reload)
  on('unanswered', reload)
  watchTaskVideos()

  reload()
  void getScoreList()
  return centre
}
