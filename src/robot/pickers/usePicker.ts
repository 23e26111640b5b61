import { computed, ref, watch } from 'vue'
import { createList, isOn, wait, type ListOptions } from '@/core'
import { H } from '@/engine/page'
import { owner } from '../client'
import type { RobotWxContact } from '../contacts'

interface PickerOptions extends Pick<ListOptions<unknown>, 'url' | 'method' | 'parameter'> {
  /** How many contacts the user can choose. Default: any number. */
  most?: number
  /** The word for the counted things, for the toast that tells the user that they can't choose more. */
  unit?: string
  /**
   * How many seconds to wait for the first rows. The service needs time to collect the contacts of an account that has
   * just logged in.
   */
  waitSeconds?: number
  /** The text of an empty list. */
  nodataTitle?: string
}

/** How to load the groups of the account. */
export const groups = {
  url: 'billing_robot/noticeRobotDataNew',
  method: 'POST',
  parameter: { optType: 'monitoringGroup' },
  unit: '个群',
} as const

/**
 * A list of the WeChat account's contacts in which the user ticks some.
 *
 *     const picker = usePicker<RobotWxGroup>({ ...groups, most: 5 })
 *     send(picker.chosen.value)
 */
export function usePicker<T extends RobotWxContact>(options: PickerOptions) {
  const { most = Infinity, unit = '', waitSeconds = 30, nodataTitle = '暂无数据', parameter, ...source } = options
  const rows = createList<T>({
    ...source,
    parameter: { ...owner(), ...parameter },
    // With a page size of 1, the list ends only when the server says that there are no more.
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
    for (let left = waitSeconds; ; left--) {
      const reply = await rows.restart({ search: '' })
      if (!reply || rows.list.length || !left) break
      Object.assign(rows.datastate, { nodata: false, hasmore: true })
      // The service is still collecting the contacts.
      await wait(1000)
    }
    isWaiting = false
  }
  void refreshdata()

  // An emptied search field shows the whole list again, unless rows are ticked: they would be lost.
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
