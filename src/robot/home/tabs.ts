import { nextTick, onMounted, ref, watch } from 'vue'
import { pagePath } from '@/core'
import { engine, expose, H } from '@/engine/page'
import { useTabPages, type TabHeights } from '@/kit'
import { requireRobot, useSubscription } from '../gate'
import { platforms, queuePlatforms, type Platform } from '../library/platforms'

interface RobotTab {
  text: string
  /** The user needs this to open the tab. `undefined`: every user can open it. */
  need?: 'subscription' | 'account'
  /** The name of the tab's frame, or of its frame group if it has a frame for each platform. */
  name: string
  page: string
  platforms?: Platform[]
}

export const robotTabs: RobotTab[] = [
  { text: '首页', name: 'robot-index-frame', page: 'robot-index-frame' },
  { text: '选品库', need: 'subscription', name: 'robotCircleIndexGroup', page: 'robot-circle-index-frame', platforms },
  {
    text: '云监控',
    need: 'account',
    name: 'robotCircleMonitGroup',
    page: 'robot-circle-monit-frame',
    platforms: queuePlatforms,
  },
  { text: '设置', need: 'subscription', name: 'robot-circle-site', page: 'robot-circle-site' },
]

/** Frame groups begin this many pixels above the lower edge of the header, so that no gap shows while they slide. */
const overlap = 10

/** The tabs of the robot's window. */
export function useRobotTabs(heights: TabHeights) {
  const active = ref(0)
  const pages = useTabPages<RobotTab>(heights, ({ platforms }) => heights.header.value - (platforms ? overlap : 0))
  // Load the subscription early, so that the tabs switch without a delay.
  useSubscription()

  function open(tab: RobotTab) {
    const { name, platforms } = tab
    const page = pagePath(`robot/${tab.page}`)
    const background = '#f7f7f7'
    if (!platforms) return pages.openFrame(tab, name, (rect) => engine.openFrame({ name, page, rect, background }))
    const frames = platforms.map(({ id }, index) => ({ name: tab.page + index, page, pageParam: { type: id } }))
    pages.openGroup(tab, { name, frames, background })
  }

  /** Refreshes the frames of a tab, as other tabs or windows may have changed what they show. */
  function refresh({ name, page, platforms }: RobotTab) {
    const frames = platforms ? platforms.map((_, index) => page + index) : [name]
    for (const frame of frames) H.execScript('', frame, 'pelDoviewappearEventListenerVux')
  }

  // The robot may have sent posts since the list of the other platform was loaded.
  watch(pages.index, () => refresh(robotTabs[active.value]))

  function show(tab: RobotTab) {
    if (pages.has(tab)) refresh(tab)
    else open(tab)
    pages.show(tab)
  }

  /** The last tab that the user tapped. If it has changed during the check, the check's result is dropped. */
  let wanted = 0

  async function footbtn(index: number) {
    wanted = index
    const tab = robotTabs[index]
    if (index === active.value || (tab.need && !(await requireRobot(tab.need))) || wanted !== index) return
    active.value = index
    // The new header may have another height. The frame is placed below it.
    await nextTick()
    show(tab)
  }

  // Other pages call this to show the first tab, where the WeChat account logs in.
  expose({ footbtn })
  onMounted(() => show(robotTabs[0]))

  return { active, platform: pages.index, footbtn, setFrameGroupIndex: pages.turn }
}
