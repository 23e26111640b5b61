import { computed, reactive } from 'vue'
import { isAwaited, forgetAttempts, useResource, watchTaskVideos, type Value } from '@/core'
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
  const points = useResource<{ score: Value }>('score_goods/index')
  const lists = useResource<Partial<Record<TaskKind, Tasks>>>(
    'daily_task/missionCenter',
    {},
    // Who sees what has counted does the rest anew, even if no answer came to the last time.
    { onLook: () => forgetAttempts('user_score/taskCenter') },
  )
  const goods = useResource<PointsGoods[]>('score_goods/scoreGoods', { page: 1 }, { once: true })

  // Wherever a task was done, this page hears of it.
  on('taskNumChange', () => {
    void points.load()
    void lists.load()
  })
  watchTaskVideos()

  return reactive({
    score: computed(() => points.data?.score),
    /** Nothing until the first answer, or until it is known that none comes. */
    tasks: computed((): Record<TaskKind, Tasks> | undefined =>
      isAwaited(lists) ? undefined : { daily: {}, new: {}, ...lists.data },
    ),
    goods: computed(() => goods.data ?? []),
    getScore: points.load,
  })
}
