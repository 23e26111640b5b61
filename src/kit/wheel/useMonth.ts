import { ref } from 'vue'
import { choose, serverDate } from '@/core'
import { H, on } from '@/engine/page'

const monthOf = (year: string | number, month: string | number) => `${year}-${String(month).padStart(2, '0')}`

/** The month that a screen shows. When the user chooses another one, all open lists of bills show it. */
export function useMonth(reload: () => unknown) {
  const now = serverDate()
  const month = ref(monthOf(now.getFullYear(), now.getMonth() + 1))

  async function chooseMonth() {
    const [year, number] = month.value.split('-')
    const question = { callbackName: 'userBill', title: '选择日期', year, month: number, noday: true }
    const chosen = await choose('layer/select-date', question, { name: 'userBill' })
    if (chosen) H.sendEvent('userBill', chosen)
  }

  on('userBill', (chosen) => {
    if (chosen.index !== 1) return
    month.value = monthOf(chosen.y, chosen.m)
    reload()
  })

  return { month, chooseMonth }
}
