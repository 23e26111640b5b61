import { ref } from 'vue'
import { expose } from '@/engine/page'
import { askQuietly, type Value } from '@/core'

/** The user's points, looked up again each time the page is shown: they are earned and spent elsewhere. */
export function useBalance() {
  const balance = ref<Value>()
  async function look() {
    const known = await askQuietly<{ score?: Value }>('score_goods/index')
    balance.value = known?.score ?? balance.value
  }
  expose({ pelDoviewappearEventListenerVux: look })
  void look()
  return balance
}
