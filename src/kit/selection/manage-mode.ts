import { computed, reactive, ref } from 'vue'
import { H, lastNews, on } from '@/engine/page'

/**
 * Whether the user looks at a list or tidies it up, and the text of the button that changes between the two. Where the
 * button stands in a window and the lists in its frames, all of them name the same news.
 *
 *     const manage = useManageMode('headBtn')
 *
 *     <button data-tap @click="manage.toggle">{{ manage.text }}</button>
 */
export function useManageMode(news?: 'headBtn' | 'collectEditHeadBtn') {
  const isOn = ref(Boolean(news && lastNews(news)?.key === 'complete'))

  if (news) on(news, ({ key }) => (isOn.value = key === 'complete'))

  function toggle() {
    isOn.value = !isOn.value
    if (news) H.sendEvent(news, { key: isOn.value ? 'complete' : 'manage' })
  }

  return reactive({ isOn, text: computed(() => (isOn.value ? '完成' : '管理')), toggle })
}

export type ManageMode = ReturnType<typeof useManageMode>
