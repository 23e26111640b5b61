import { nextTick, onMounted, ref } from 'vue'
import { pagePath } from '@/core'
import { engine, expose, H } from '@/engine/page'
import { useTabPages, type TabHeights } from '@/kit'
import { isReady, useSubscription } from '../gate'
import { platforms, queuePlatforms, type Platform } from '../library/platforms'

interface RobotTab {
  text: string
  /** Without one the tab is open to everybody. */
  need?: 'subscription' | 'account'
  /** The frame that it shows, or the group with a frame for each platform, and its page. */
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

/** Groups reach up under the header, so that no seam shows while they turn. */
const overlap = 10

/** The tabs of the robot's window. */
export function useRobotTabs(heights: TabHeights) {
  const active = ref(0)
  const pages = useTabPages<RobotTab>(heights, ({ platforms }) => heights.header.value - (platforms ? overlap : 0))
  // Known before it is needed, so that tabs turn at once.
  useSubscription()

  function open(tab: RobotTab) {
    const { name, platforms } = tab
    const page = pagePath(`robot/${tab.page}`)
    const background = '#f7f7f7'
    if (!platforms) return pages.openFrame(tab, name, (rect) => engine.openFrame({ name, page, rect, background }))
    const frames = platforms.map(({ id }, at) => ({ name: tab.page + at, page, pageParam: { type: id } }))
    pages.openGroup(tab, { name, frames, background })
  }

  /** Other tabs may have changed what a page shows, as other windows may. */
  function lookAgain({ name, page, platforms }: RobotTab) {
    const frames = platforms ? platforms.map((_, at) => page + at) : [name]
    for (const frame of frames) H.execScript('', frame, 'pelDoviewappearEventListenerVux')
  }

  function show(tab: RobotTab) {
    if (pages.has(tab)) lookAgain(tab)
    else open(tab)
    pages.show(tab)
  }

  /** The last tab that was asked for: an answer about an earlier one comes too late. */
  let wanted = 0

  async function footbtn(index: number) {
    wanted = index
    const tab = robotTabs[index]
    if (index === active.value || (tab.need && !(await isReady(tab.need))) || wanted !== index) return
    active.value = index
    // The headers differ in height.
    await nextTick()
    show(tab)
  }

  // Whoever asks for a login of the WeChat account leads to the first tab.
  expose({ footbtn })
  onMounted(() => show(robotTabs[0]))

  return { active, platform: pages.index, footbtn, setFrameGroupIndex: pages.turn }
}
