import { computed } from 'vue'
import type { Value } from '@/core'
import { clockParts, useSecondsLeft } from '@/kit'
import type { SaleState } from './list/records'

/** The state of a sale, and the time until it begins or ends. The state is empty until the goods have loaded. */
export function useSale(times: () => { start_time?: Value; end_time?: Value } | undefined) {
  const toStart = useSecondsLeft(() => Number(times()?.start_time))
  const toEnd = useSecondsLeft(() => Number(times()?.end_time))

  const state = computed<SaleState>(() => {
    if (toStart.value === undefined || toEnd.value === undefined) return ''
    if (toStart.value) return '距开始'
    return toEnd.value ? '距结束' : '已开抢'
  })
  const clock = computed(() =>
    clockParts({ 距开始: toStart.value, 距结束: toEnd.value, 已开抢: undefined, '': undefined }[state.value]),
  )
  return { state, clock }
}
