import { computed, reactive } from 'vue'
import { isAwaited, forgetAttempts, useResource, watchTaskVideos, type Value } from '@/core'
import { on } from '@/engine/page'
import type { TaskKind, Tasks } from './records'

/** Goods that the user can buy with points. */
export interface PointsGoods {
  id: Value
  img: string
  title: string
  score: Value
}

/**
 * The user's points, their tasks, and the goods for points. Each part is loaded separately, and stays on the page if a
 * later call fails.
 */
export function useTaskCentre() {
  const points = useResource<{ score: Value }>('score_goods/index')
  const lists = useResource<Partial<Record<TaskKind, Tasks>>>(
    'daily_task/missionCenter',
    {},
    // The user sees now which tasks have counted. If they do a task again, it counts again, even if the answer to an
    // earlier report was lost.
    { onData: () => forgetAttempts('user_score/taskCenter') },
  )
  const goods = useResource<PointsGoods[]>('score_goods/scoreGoods', { page: 1 }, { once: true })

  // Every page that reports a task sends this event.
  on('taskNumChange', () => {
    void points.load()
    void lists.load()
  })
  watchTaskVideos()

  return reactive({
    score: computed(() => points.data?.score),
    /** `undefined` until the first call has ended, with or without an answer. */
    tasks: computed((): Record<TaskKind, Tasks> | undefined =>
      isAwaited(lists) ? undefined : { daily: {}, new: {}, ...lists.data },
    ),
    goods: computed(() => goods.data ?? []),
    getScore: points.load,
  })
}
