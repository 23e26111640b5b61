import { reactive } from 'vue'
import { createList, isOn, pelDobackTopVux, setting, type GoodsRecord, type Value } from '@/core'
import { useSearchHistory, type SortItem } from '@/kit'
import { supports, firstPlatform } from './platforms'
import { suggestionsFor } from './suggestions'

/** The orders that the server knows. */
type Sort = 'pop' | 'volume_desc' | 'price_asc' | 'price_desc'

/** Sample records for the skeleton. */
const sample: GoodsRecord[] = Array.from({ length: 6 }, () => ({ title: ' ', sellerNick: ' ', coupon_price: 1 }))

/** Sellers add these to their titles. They are left out of a search, as users often search for a copied title. */
const decoration = /[【】]|包邮/g

const isBlank = (text: string) => !text.trim()

const noFilters = () => ({ maxquan: '' as Value, minprice: '' as Value, maxprice: '' as Value })

/** The search of one shopping platform at a time. With `wd` it starts at once. */
export function useSearch({ type, wd }: { type?: string; wd?: string }) {
  /** With a page size of 0, the list ends only when the server refuses a page. */
  const results = createList<GoodsRecord>({
    isCatalogue: true,
    url: 'goods_list',
    pageSize: 0,
    start: 'call',
    list: sample,
  })

  const search = reactive({
    /** The view below the search box. The landing view doesn't return once the user has left it. */
    view: 'landing' as 'landing' | 'suggestions' | 'results',
    type: firstPlatform(type),
    /** The text in the search box. */
    keywords: wd === 'undefined' ? '' : (wd ?? ''),
    suggests: [] as string[],
    sort: 'pop' as Sort,
    /** Only goods with a coupon. */
    ischecked: isOn(setting().base?.searchCoupon),
    /** The minimum coupon, the lowest and the highest price. */
    filters: noFilters(),
    results,
    history: useSearchHistory('__search__'),

    async suggest(typed: string) {
      search.keywords = typed
      search.view = 'suggestions'
      search.suggests = (await suggestionsFor(typed)) ?? search.suggests
    },

    clear() {
      search.keywords = ''
      search.suggests = []
    },

    /** Called by the search button and the Enter key. Does nothing if the results of this text are already on show. */
    submit() {
      const { network, nodata } = results.datastate
      const isOnShow = search.view === 'results' && search.keywords === submitted && network && !nodata
      if (isOnShow) return
      submitted = search.keywords
      search.find()
    },

    /** Searches for the text in the box, or for `text`, which replaces it. The text is added to the history. */
    find(text = search.keywords) {
      search.keywords = text
      if (isBlank(text)) return
      search.history.save(text)
      searchListCon()
    },

    switchTo(type: string) {
      if (type === search.type) return
      Object.assign(search, { type, sort: 'pop', filters: noFilters() })
      if (search.view === 'results') searchListCon()
    },

    /** Each tap on the price reverses the order, beginning with the lowest price. */
    sortBy(item: SortItem) {
      if (item === 'price') priceOrder = priceOrder === 'price_asc' ? 'price_desc' : 'price_asc'
      const sort = item === 'price' ? priceOrder : item
      if (sort === search.sort) return
      search.sort = sort
      searchListCon()
    },

    switchCoupons() {
      search.ischecked = !search.ischecked
      if (!search.ischecked) search.filters.maxquan = ''
      searchListCon()
    },

    applyFilters: () => search.find(isBlank(search.keywords) ? searchedText : search.keywords),
  })

  let priceOrder: Sort = 'price_desc'
  let submitted = ''
  /** The text of the latest search. The text in the box may have changed since. */
  let searchedText = ''

  /** Starts the list again with the current settings. The old results stay until the new ones have come. */
  function searchListCon() {
    const { maxquan, minprice, maxprice } = search.filters
    const hasLeastCoupon = Number(maxquan) > 0
    if (hasLeastCoupon) search.ischecked = true
    if (isBlank(search.keywords)) search.keywords = searchedText
    searchedText = search.keywords
    search.view = 'results'
    pelDobackTopVux()
    void results.restart({
      apitype: search.type,
      // Only platforms that show the coupon switch filter by it. Otherwise the user couldn't see why the list is empty.
      coupon: String(search.ischecked && supports(search.type, 'coupon')),
      sort: search.sort,
      keywords: searchedText.replace(decoration, ''),
      minprice: minprice || 0,
      maxprice: maxprice || 999999,
      maxquan: hasLeastCoupon ? maxquan : 0,
      pageSize: 10,
    })
  }

  if (!isBlank(search.keywords)) searchListCon()
  return search
}

export type Search = ReturnType<typeof useSearch>
