import { reactive } from 'vue'
import { pelDodivCacheVux } from '@/core'
import type { AdvertDesign, ListStyle } from '@/kit'

/** The operator's design of the search: the adverts for each platform, and the cards of the results. */
export function useSearchDesign() {
  const design = reactive({
    adverts: {} as AdvertDesign,
    cards: { isheng: 0, liststyle: 'five', couponstyle: 'one' } as ListStyle,
  })
  void pelDodivCacheVux('search').then((found) => {
    const [adverts, cards] = found ?? []
    design.adverts = adverts?.private ?? {}
    design.cards = cards?.private ?? design.cards
  })
  return design
}
