import { computed, ref, watch } from 'vue'
import { createList, isOn, wait, type ListOptions } from '@/core'
import { H, pageParam } from '@/engine/page'
import type { RobotWxContact } from '../contacts'
import { owner } from '../library/cart'

interface PickerOptions extends Pick<ListOptions<unknown>, 'url' | 'method' | 'parameter'> {
  /** The name of the answer. */
  answer: string
  /** What is counted when somebody chooses too many. */
  unit?: string
  /** For how many seconds the first rows are awaited: an account that has just logged in has none yet. */
  patience?: number
}

/** Contacts of the robot's account, of which the user chooses some for the page that has opened this one. */
export function usePicker<T extends RobotWxContact>({
  answer,
  unit = '',
  patience = 30,
  parameter,
  ...source
}: PickerOptions) {
  const most = Number(pageParam.maxLength) || Infinity
  const words = ref('')
  const rows = createList<T>({
    ...source,
    parameter: { ...owner(), ...parameter },
    // The server says when there are no more, however few come at a time.
    pageSize: 1,
    start: 'call',
    datastate: { nodataTitle: '暂无数据' },
  })
  const count = computed(() => Number(rows.list[0]?.total ?? 0))
  const chosen = computed(() => rows.list.filter(({ is_select }) => isOn(is_select)))

  let isWaiting = false

  async function refreshdata() {
    if (isWaiting) return
    isWaiting = true
    words.value = ''
    for (let left = patience; ; left--) {
      const reply = await rows.restart({ search: '' })
      if (!reply || rows.list.length || !left) break
      Object.assign(rows.datastate, { nodata: false, hasmore: true })
      await wait(1000)
    }
    isWaiting = false
  }
  void refreshdata()

  function subsearch() {
    if (!isWaiting && words.value.trim()) void rows.restart({ search: words.value.trim() })
  }

  // Everybody is there again once the field is empty, unless what is ticked would go by that.
  watch(words, (now) => {
    if (!now && rows.parameter.search && !chosen.value.length) void rows.restart({ search: '' })
  })

  function checkChange(row: T) {
    if (!isOn(row.is_select) && chosen.value.length >= most) return H.toast(`最多选择${most}${unit}`, 'middle')
    row.is_select = isOn(row.is_select) ? 0 : 1
  }

  function saveSubmit() {
    H.answer(answer, chosen.value)
    H.closeWin()
  }

  return { rows, chosen, count, words, refreshdata, subsearch, checkChange, saveSubmit }
}
