import { computed, reactive, type Ref } from 'vue'
import { pelDocopyVux, pelDouReplaceVux } from '@/core'
import { plainText } from '@/kit'
import type { Material } from './material'

const lines = (text = '') => pelDouReplaceVux(text).replaceAll('\n', '<br>')

const codeLabel = '【复制打开手机淘宝】：'

/** Puts the title of the goods in bold, with everything that comes before it. */
export function withHeading(text: string, title = ''): string {
  const facts = lines(text)
  const name = title.replace('【包邮】', '')
  const end = name && facts.includes(name) ? facts.indexOf(name) + name.length : 0
  return `<strong>${facts.slice(0, end)}</strong>${facts.slice(end)}`.replace('【商品名称】：', '')
}

/** The optional parts, by their index among the texts. */
const optional = [
  { part: 1, name: '下载链接' },
  { part: 2, name: '下单链接' },
]

/** The text about the goods. For Taobao goods the user can leave out some parts. */
export function useTexts(material: Ref<Material | undefined>, type: string) {
  const omitted = reactive(new Set<number>())
  const texts = computed(() => [material.value?.text ?? []].flat())
  const markup = computed(() => {
    const [facts, ...others] = texts.value.slice(0, 4)
    const shown = others.filter((text, index) => text && !omitted.has(index + 1)).map(lines)
    return withHeading(facts ?? '', material.value?.link?.title) + shown.join('')
  })
  const fullText = computed(() => plainText(markup.value, { keepLines: true }).trim())
  const code = computed(() => plainText(pelDouReplaceVux((texts.value[3] ?? '').replace(codeLabel, ''))).trim())

  return reactive({
    markup,
    fullText,
    code: computed(() => (type === 'tb' ? code.value : '')),
    switches: computed(() => (type === 'tb' ? optional.filter(({ part }) => texts.value[part]) : [])),
    isOn: (part: number) => !omitted.has(part),
    choose: (part: number) => void (omitted.delete(part) || omitted.add(part)),
    copy: () => pelDocopyVux(fullText.value, '商品文案'),
    copyCode: () => pelDocopyVux(code.value, '淘口令'),
  })
}

export type Texts = ReturnType<typeof useTexts>
