/*
 * Builds the texts of the share page from the material, which is empty until the server replies,
 * so everything here is computed. The switches decide which optional parts are joined, and the
 * frame is added only when a text is copied or shared.
 */
import { computed, reactive, ref } from 'vue'
import { storage } from '@/engine/page'
import { framed, pelDocopyVux } from '@/core'
import type { ShareMaterial } from './material'
import { extras, shareText, type Extra } from './texts'

/** The texts of the page, with the parts that the user has chosen. */
export function useTexts(material: ShareMaterial) {
  // A part that was never stored is off, as only the string "true" counts.
  const chosen = reactive(
    Object.fromEntries(extras.map(({ part }) => [part, storage.get(part) === 'true'])) as Record<Extra, boolean>,
  )
  const template = ref<number>()

  const chips = computed(() => extras.filter(({ piece }) => material.texts?.[piece]))
  const text = computed(() => (material.texts ? shareText(material.texts, (extra) => chosen[extra]) : ''))

  // Empty comments are dropped but the others keep their index: ['', 'b'] gives one entry, 模板-2
  // with index 1.
  const comments = computed(() =>
    (material.texts?.comments ?? []).flatMap((text, index) => (text ? { name: `模板-${index + 1}`, text, index } : [])),
  )
  // Without a valid choice the first comment that isn't empty is used.
  const comment = computed(() => comments.value.find(({ index }) => index === template.value) ?? comments.value[0])

  function show(extra: Extra) {
    chosen[extra] = !chosen[extra]
    storage.set(extra, String(chosen[extra]))
  }

  return reactive({
    chosen,
    chips,
    text,
    comments,
    comment,
    template,
    show,
    /** The text that is shared together with pictures. */
    fullText: computed(() => framed(text.value + (comment.value ? `\n${comment.value.text}` : ''), material.frame)),
    copyText: () => text.value && pelDocopyVux(framed(text.value, material.frame), '文案'),
    copyComment: () => comment.value && pelDocopyVux(framed(comment.value.text, material.frame), '评论'),
  })
}

export type Texts = ReturnType<typeof useTexts>
