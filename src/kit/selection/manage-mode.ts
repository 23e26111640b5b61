import { computed, reactive, ref } from 'vue'
import { H, lastNews, on } from '@/engine/page'

/**
 * Whether the user manages a list, which means that they can select entries. `text` is the label of the button that
 * switches this mode. If the button is in a window and the list in a frame, both pass the name of the same event.
 *
 *     const manage = useManageMode('headBtn')
 *
 *     <button @click="manage.toggle">{{ manage.text }}</button>
 */
export function useManageMode(event?: 'headBtn' | 'collectEditHeadBtn') {
  const isOn = ref(Boolean(event && lastNews(event)?.key === 'complete'))

  if (event) on(event, ({ key }) => (isOn.value = key === 'complete'))

  function toggle() {
    isOn.value = !isOn.value
    if (event) H.sendEvent(event, { key: isOn.value ? 'complete' : 'manage' })
  }

  return reactive({ isOn, text: computed(() => (isOn.value ? '完成' : '管理')), toggle })
}

export type ManageMode = ReturnType<typeof useManageMode>
