import { reactive } from 'vue'
import { createList, stored, type Value } from '@/core'
import { useSearchHistory, type ListedMallGoods, type SortItem } from '@/kit'
import type { ShopKind } from '@/mall'
import { historyKey } from './record'

/** The order of the results. `screening`: the goods within a price range, in the usual order. */
type Sort = 'pop' | 'volume_desc' | 'price_asc' | 'price_desc' | 'screening'

const noBounds = () => ({ minprice: '' as Value, maxprice: '' as Value })

/** A search for goods of the mall or of local shops. */
export function useGoodsSearch(apitype: ShopKind, keywords: string, storeId: Value = '') {
  const history = useSearchHistory(historyKey)

  const search = reactive({
    keywords,
    sort: 'pop' as Sort,
    bounds: noBounds(),

    /** Searches for other words. Blanks are ignored. */
    find(words: string) {
      if (!words.trim()) return
      search.keywords = words
      history.save(words)
      load()
    },

    /** The first tap on "price" shows the lowest prices first. Each further one reverses the order. */
    sortBy(item: SortItem) {
      if (item === 'price') price = price === 'price_asc' ? 'price_desc' : 'price_asc'
      search.sort = item === 'price' ? price : item
      load()
    },

    /** Shows only goods within the price range. */
    applyBounds() {
      search.sort = 'screening'
      load()
    },

    clearBounds: () => Object.assign(search.bounds, noBounds()),
  })

  let price: Sort = 'price_desc'

  const query = () => ({
    keywords: search.keywords,
    sort: search.sort === 'screening' ? 'pop' : search.sort,
    ...search.bounds,
  })

  const goods = createList<ListedMallGoods>({
    isCatalogue: true,
    url: 'mall_goods_list/index',
    parameter: {
      apitype,
      attr: 'G',
      storeId,
      lat: stored('lat'),
      lng: stored('lng'),
      // The goods of a shop are found from every city.
      city: storeId ? '' : stored('cityName'),
      ...query(),
    },
    pageSize: 0,
    list: Array<ListedMallGoods>(6).fill({ title: ' ' }),
  })

  const load = () => void goods.restart(query())

  return { search, goods }
}
