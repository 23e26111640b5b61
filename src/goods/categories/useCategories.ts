import { reactive } from 'vue'
import { pelDoajaxRequestVux, type DataState, type Value } from '@/core'

export interface Category {
  id: Value
  name: string
  app_icon: string
}

export interface CategoryGroup {
  name: string
  child: Category[]
}

/** What the skeleton is drawn from. */
const sample: CategoryGroup[] = Array.from({ length: 6 }, () => ({
  name: '　　　　',
  child: Array.from({ length: 6 }, (_, id) => ({ id, name: '　　', app_icon: '' })),
}))

/** The categories of a platform, of the mall (`mall`) or of the local shops (`o2o`). */
export function useCategories(type: string) {
  const categories = reactive({
    list: sample,
    isSettled: false,
    /** Tells why there are none. */
    fault: undefined as Partial<DataState> | undefined,
    load,
  })

  async function load() {
    const reply = await pelDoajaxRequestVux<CategoryGroup[]>('goods_cate/cateAll', 'GET', { type })
    const groups = reply?.code === 1 ? reply.data : []
    const isWhole = reply && Array.isArray(groups) && groups.every((group) => Array.isArray(group?.child))
    categories.list = isWhole ? groups : []
    categories.fault = isWhole ? faultOf(groups, reply.msg) : { network: false }
    categories.isSettled = true
  }

  const faultOf = ({ length }: CategoryGroup[], why: string) =>
    length ? undefined : { nodata: true, nodataTitle: why || '暂无分类' }

  void load()
  return categories
}
