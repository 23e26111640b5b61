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
    categories.list = reply?.code === 1 ? reply.data : []
    categories.fault = faultOf(reply?.msg)
    categories.isSettled = true
  }

  function faultOf(nodataTitle?: string) {
    if (categories.list.length) return undefined
    return nodataTitle === undefined ? { network: false } : { nodata: true, nodataTitle: nodataTitle || '暂无分类' }
  }

  void load()
  return categories
}
