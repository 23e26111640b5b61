import { reactive } from 'vue'
import { createList, isOn, pelDobackTopVux, setting, type GoodsRecord, type Value } from '@/core'
import { useSearchHistory, type SortItem } from '@/kit'
import { can, firstPlatform } from './platforms'
import { suggestionsFor } from './suggestions'

/** The orders that a list can be asked for in. */
type Sort = 'pop' | 'volume_desc' | 'price_asc' | 'price_desc'

/** What the skeleton is drawn from. */
const sample: GoodsRecord[] = Array.from({ length: 6 }, () => ({ title: ' ', sellerNick: ' ', coupon_price: 1 }))

/** Sellers put these into their titles, and others search with copied titles. */
const decoration = /[【】]|包邮/g

const isBlank = (text: string) => !text.trim()

const noFilters = () => ({ maxquan: '' as Value, minprice: '' as Value, maxprice: '' as Value })

/** The search of the shopping platforms, one at a time. With a word of its opener it begins at once. */
export function useSearch({ type, wd }: { type?: string; wd?: string }) {
  /** A list ends when the server refuses a page, however short the last one was. */
  const results = createList<GoodsRecord>({ url: 'goods_list', pageSize: 0, start: 'call', list: sample })

  const search = reactive({
    /** What is shown below the search box. The landing doesn't come back once it is left. */
    view: 'landing' as 'landing' | 'suggestions' | 'results',
    type: firstPlatform(type),
    /** The text in the search box. */
    keywords: wd === 'undefined' ? '' : (wd ?? ''),
    suggests: [] as string[],
    sort: 'pop' as Sort,
    /** Only goods with a coupon. */
    ischecked: isOn(setting().base?.searchCoupon),
    /** The least coupon, the lowest and the highest price. */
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

    /** The search button and the Enter key. What is on show isn't asked for again. */
    submit() {
      const { network, nodata } = results.datastate
      const isOnShow = search.view === 'results' && search.keywords === submitted && network && !nodata
      if (isOnShow) return
      submitted = search.keywords
      search.find()
    },

    /** Searches the text in the box, or another one that goes there, and remembers it. */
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

    /** Prices turn round with each tap, the lowest first. */
    sortBy(item: SortItem) {
      if (item === 'price') price = price === 'price_asc' ? 'price_desc' : 'price_asc'
      const sort = item === 'price' ? price : item
      if (sort === search.sort) return
      search.sort = sort
      searchListCon()
    },

    switchCoupons() {
      search.ischecked = !search.ischecked
      if (!search.ischecked) search.filters.maxquan = ''
      searchListCon()
    },

    applyFilters: () => search.find(isBlank(search.keywords) ? word : search.keywords),
  })

  let price: Sort = 'price_desc'
  let submitted = ''
  /** What the results are about, whatever became of the text in the box. */
  let word = ''

  /** Starts the list anew with all that is set. The results on show stay until the new ones are there. */
  function searchListCon() {
    const { maxquan, minprice, maxprice } = search.filters
    const hasLeastCoupon = Number(maxquan) > 0
    if (hasLeastCoupon) search.ischecked = true
    if (isBlank(search.keywords)) search.keywords = word
    word = search.keywords
    search.view = 'results'
    pelDobackTopVux()
    void results.restart({
      apitype: search.type,
      // Where the switch isn't offered, nobody could tell why the list is empty.
      coupon: String(search.ischecked && can(search.type, 'coupon')),
      sort: search.sort,
      keywords: word.replace(decoration, ''),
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
