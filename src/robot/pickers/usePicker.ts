import { computed, ref, watch } from 'vue'
import { createList, isOn, wait, type ListOptions } from '@/core'
import { H } from '@/engine/page'
import { owner } from '../client'
import type { RobotWxContact } from '../contacts'

interface PickerOptions extends Pick<ListOptions<unknown>, 'url' | 'method' | 'parameter'> {
  /** How many can be chosen; any number when left out. */
  most?: number
  /** What is counted when somebody chooses too many. */
  unit?: string
  /** For how many seconds the first rows are awaited: an account that has just logged in has none yet. */
  patience?: number
  /** What stands there when there are none. */
  nodataTitle?: string
}

/** Where the groups of the account are. */
export const groups = {
  url: 'billing_robot/noticeRobotDataNew',
  method: 'POST',
  parameter: { optType: 'monitoringGroup' },
  unit: '个群',
} as const

/**
 * Contacts of the robot's account, of which the user ticks some.
 *
 *     const picker = usePicker<RobotWxGroup>({ ...groups, most: 5 })
 *     send(picker.chosen.value)
 */
export function usePicker<T extends RobotWxContact>(options: PickerOptions) {
  const { most = Infinity, unit = '', patience = 30, nodataTitle = '暂无数据', parameter, ...source } = options
  const rows = createList<T>({
    ...source,
    parameter: { ...owner(), ...parameter },
    // The server says when there are no more, however few come at a time.
    pageSize: 1,
    start: 'call',
    datastate: { nodataTitle },
  })
  const words = ref('')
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
      // The service still collects them.
      await wait(1000)
    }
    isWaiting = false
  }
  void refreshdata()

  // Everybody is there again once the field is empty, unless what is ticked would go by that.
  watch(words, (now) => {
    if (!now && rows.parameter.search && !chosen.value.length) void rows.restart({ search: '' })
  })

  return {
    rows,
    chosen,
    count: computed(() => Number(rows.list[0]?.total ?? 0)),
    words,
    refreshdata,
    subsearch() {
      const search = words.value.trim()
      if (!isWaiting && search) void rows.restart({ search })
    },
    checkChange(row: T) {
      if (!isOn(row.is_select) && chosen.value.length >= most) return H.toast(`最多选择${most}${unit}`, 'middle')
      row.is_select = isOn(row.is_select) ? 0 : 1
    },
  }
}
