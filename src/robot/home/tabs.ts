import { nextTick, onMounted, reactive, watch, type Ref } from 'vue'
import { engine, expose, H, type Rect } from '@/engine/page'
import { pagePath } from '@/core'
import { isReady, useSubscription } from '../gate'
import { openSearch, platforms, queuePlatforms, type Platform } from '../library/platforms'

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

/**
 * The tabs of the robot's window. What a tab shows is opened when it is first asked for and only hidden afterwards, so that
 * it stays as the user left it.
 */
export function useRobotTabs(heights: { header: Readonly<Ref<number>>; footer: Readonly<Ref<number>> }) {
  const state = reactive({
    active: 0,
    /** Which platform each tab shows. */
    platforms: robotTabs.map(() => 0),
  })
  const opened = new Set<RobotTab>()
  // Known before it is needed, so that tabs turn at once.
  useSubscription()

  function area({ platforms }: RobotTab): Rect {
    const y = heights.header.value - (platforms ? overlap : 0)
    return { y, h: engine.device.facts.winHeight - y - heights.footer.value }
  }

  const place = (tab: RobotTab, change: { hidden: boolean; rect?: Rect }) =>
    tab.platforms ? engine.setFrameGroup(tab.name, change) : engine.setFrame(tab.name, change)

  function open(tab: RobotTab, index: number) {
    opened.add(tab)
    const page = pagePath(`robot/${tab.page}`)
    const rect = area(tab)
    if (!tab.platforms) return engine.openFrame({ name: tab.name, page, rect, background: '#f7f7f7' })
    const frames = tab.platforms.map(({ id }, at) => ({ name: tab.page + at, page, pageParam: { type: id } }))
    engine.openFrameGroup({ name: tab.name, rect, frames, preload: 0, background: '#f7f7f7' }, (turned) => {
      state.platforms[index] = turned.index
    })
  }

  /** Shows the page of the present tab where the header leaves it room, and hides the others. */
  function fit() {
    const shown = robotTabs[state.active]
    for (const tab of opened) place(tab, tab === shown ? { hidden: false, rect: area(tab) } : { hidden: true })
    if (!opened.has(shown)) open(shown, state.active)
  }

  /** Other tabs may have changed what a page shows, as other windows may. */
  function lookAgain({ name, page, platforms }: RobotTab) {
    const frames = platforms ? platforms.map((_, at) => page + at) : [name]
    for (const frame of frames) H.execScript('', frame, 'pelDoviewappearEventListenerVux')
  }

  /** The last tab that was asked for: an answer about an earlier one comes too late. */
  let wanted = 0

  async function footbtn(index: number) {
    wanted = index
    const { need } = robotTabs[index]
    if (index === state.active || (need && !(await isReady(need))) || wanted !== index) return
    state.active = index
    // The headers differ in height.
    await nextTick()
    if (opened.has(robotTabs[index])) lookAgain(robotTabs[index])
    fit()
  }

  // Whoever asks for a login of the WeChat account leads to the first tab.
  expose({ footbtn })
  onMounted(() => {
    fit()
    watch([heights.header, heights.footer], fit)
  })

  return {
    state,
    footbtn,
    setFrameGroupIndex(index: number) {
      const { name } = robotTabs[state.active]
      state.platforms[state.active] = index
      engine.setFrameGroupIndex(name, index, true)
    },
    opensearch: openSearch,
  }
}
