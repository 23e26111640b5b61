import { computed, reactive } from 'vue'
import { engine, storage, type Plain } from '@/engine/page'
import { framed, isAwaited, noReply, pelDocopyVux, pelDouReplaceVux, useResource, type CodeFrame } from '@/core'
import { plainText } from '@/kit'

/**
 * The optional parts of the text, by their index in the reply. `part` is the storage key that remembers the user's
 * choice; other share pages use the same keys.
 */
const extras = [
  { index: 1, part: 'goodsShareInvite', name: '下载链接' },
  { index: 2, part: 'goodsSharelink', name: '下单链接' },
  { index: 3, part: 'goodsSharetaokeys', name: '淘口令' },
] as const

type Extra = (typeof extras)[number]['part']

/** The texts as markup, by their index. */
type Reply = CodeFrame & Partial<Record<number, string>>

/** The text with which other people buy goods in Taobao's app. The user chooses its parts. */
export function useGoodsText(goods: Plain) {
  const isios = Number(engine.device.facts.systemType === 'ios')
  const resource = useResource<Reply>('goods_details/goodsAmbush', { ...goods, isios }, { once: true })
  // A part is included until the user switches it off.
  const chosen = reactive(
    Object.fromEntries(extras.map(({ part }) => [part, storage.get(part) !== 'false'])) as Record<Extra, boolean>,
  )

  const failure = computed(() => (resource.data || isAwaited(resource) ? '' : resource.footer.refusal || noReply))
  const switches = computed(() => extras.filter(({ index }) => resource.data?.[index]))
  const markup = computed(() =>
    [{ index: 0 }, ...switches.value.filter(({ part }) => chosen[part])]
      .map(({ index }) => pelDouReplaceVux(resource.data?.[index] ?? ''))
      .join(''),
  )

  function choose(part: Extra) {
    chosen[part] = !chosen[part]
    storage.set(part, String(chosen[part]))
  }

  async function copy() {
    if (!markup.value) return
    const text = plainText(markup.value, { keepLines: true })
    await pelDocopyVux(chosen.goodsSharetaokeys ? framed(text, resource.data!) : text, '文案')
  }

  return reactive({ markup, failure, chosen, switches, load: resource.load, choose, copy })
}
