import { computed, reactive } from 'vue'
import { engine, storage, type Plain } from '@/engine/page'
import { framed, isAwaited, noReply, pelDocopyVux, pelDouReplaceVux, useResource, type CodeFrame } from '@/core'
import { plainText } from '@/kit'

/** What may stand below the facts, by its place in the reply. Other share screens remember some under the same keys. */
const extras = [
  { place: 1, part: 'goodsShareInvite', name: '下载链接' },
  { place: 2, part: 'goodsSharelink', name: '下单链接' },
  { place: 3, part: 'goodsSharetaokeys', name: '淘口令' },
] as const

type Extra = (typeof extras)[number]['part']

/** The texts by their place, as markup. */
type Reply = CodeFrame & Partial<Record<number, string>>

/** The text with which others buy goods in Taobao's app, as the user puts it together. */
export function useGoodsText(goods: Plain) {
  const isios = Number(engine.device.facts.systemType === 'ios')
  const known = useResource<Reply>('goods_details/goodsAmbush', { ...goods, isios }, { once: true })
  // What was never chosen belongs to the text.
  const chosen = reactive(
    Object.fromEntries(extras.map(({ part }) => [part, storage.get(part) !== 'false'])) as Record<Extra, boolean>,
  )

  const failure = computed(() => (known.data || isAwaited(known) ? '' : known.footer.refusal || noReply))
  const switches = computed(() => extras.filter(({ place }) => known.data?.[place]))
  const markup = computed(() =>
    [{ place: 0 }, ...switches.value.filter(({ part }) => chosen[part])]
      .map(({ place }) => pelDouReplaceVux(known.data?.[place] ?? ''))
      .join(''),
  )

  function choose(part: Extra) {
    chosen[part] = !chosen[part]
    storage.set(part, String(chosen[part]))
  }

  async function copy() {
    if (!markup.value) return
    const text = plainText(markup.value, { keepLines: true })
    await pelDocopyVux(chosen.goodsSharetaokeys ? framed(text, known.data!) : text, '文案')
  }

  return reactive({ markup, failure, chosen, switches, load: known.load, choose, copy })
}
