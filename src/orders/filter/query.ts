import type { ListPageState } from '@/core'
import type { Plain } from '@/engine/page'
import { toast } from '@/kit'

/** Loads a list for changed fields. A toast says that the search runs, and another one that it has succeeded. */
export async function query<T>(list: ListPageState<T>, changes: Plain, shownFor = 500) {
  toast.hide()
  const searching = toast.loading('查询中')
  const reply = await list.restart(changes)
  searching.close()
  if (reply?.code === 1) toast.success('查询成功', shownFor)
}
