import { reactive } from 'vue'
import { pelDodivCacheVux } from '@/core'
import type { AdvertDesign, ListStyle } from '@/kit'

/** How the operator wants the search to look: its adverts by platform, and the cards of its results. */
export function useSearchDesign() {
  const design = reactive({
    adverts: {} as AdvertDesign,
    cards: { isheng: 0, liststyle: 'five', couponstyle: 'one' } as ListStyle,
  })
  void pelDodivCacheVux('search').then(([adverts, cards] = []) => {
    design.adverts = adverts?.private ?? {}
    design.cards = cards?.private ?? design.cards
  })
  return design
}
