import { ref } from 'vue'
import { latest, pelDoajaxRequestVux } from '@/core'
import type { ShopKind } from '@/mall'

const wordsFor = latest((apitype: ShopKind, keywords: string, city: string) =>
  pelDoajaxRequestVux<string[]>('mall_goods_list/suggest', 'GET', { keywords, apitype, attr: 'G', city }),
)

/** Suggestions while the user types a search. `words` is `undefined` before the user types, and after `end`. */
export function useSuggestions(apitype: ShopKind, city = '') {
  const words = ref<string[]>()
  let typed = ''

  async function suggest(text: string) {
    typed = text.trim()
    if (!typed) return end()
    const asked = typed
    const reply = await wordsFor(apitype, asked, city)
    if (reply && asked === typed) words.value = Array.isArray(reply.data) ? reply.data : []
  }

  function end() {
    typed = ''
    words.value = undefined
  }

  return { words, suggest, end }
}
