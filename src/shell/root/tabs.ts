import { nextTick, reactive, type Ref } from 'vue'
import {
  idle,
  isShownToday,
  pagePath,
  pelDoajaxRequestVux,
  pelDodivCacheVux,
  pelDoisLoginOpenVux,
  pelDoisNullVux,
  pelDorouteVux,
  refreshUnread,
  uid,
} from '@/core'
import { engine, H, on, storage, type FrameGroupOptions, type Rect } from '@/engine/page'
import { hasCategories, isBelowHeader, type HeaderModule } from '../header/header-module'
import { designName } from '../modules/page-design'
import type { TabItem } from '../tab-bar/tab-item'
import { categoryFrame, circleGroupFrame, circleNewFrame, type CircleCategory } from './categories'

type Route = TabItem['route']

/** The page of a tab that has been opened: a frame, or a group of them with the one that it shows. */
interface OpenTab {
  headType: Route['headType']
  frame?: string
  group?: string
  index: number
}

/**
 * The tabs of a home window. Each tab's page is opened when it is first asked for and only hidden afterwards, so that it
 * stays as the user left it.
 */
export function useTabs(header: HeaderModule, items: TabItem[], heights: { header: Ref<number>; footer: Ref<number> }) {
  const home = designName()
  const state = reactive({
    active: 0,
    headertype: '',
    curindex: 0,
    dotnum: 0,
    ajaxdata: {} as Record<string, CircleCategory[]>,
    /** The categories of the present tab didn't come, so there is no page to show. */
    isMissing: false,
  })

  /** By the route name of the tab. */
  const opened = new Map<string, OpenTab>()
  let current = ''

  const tabs = items.length ? items.map(({ route }) => route) : [header.private.route as Route | undefined]

  function area(headType: Route['headType']): Rect {
    const y = isBelowHeader(headType) ? heights.header.value : 0
    return { y, h: engine.device.facts.winHeight - y - heights.footer.value }
  }

  /** Switches to a tab. Other windows call it by name. */
  async function pelDofootbtnVux(index: number) {
    const route = tabs[index]
    if (!route) return
    const { name, headType } = route
    storage.set('footerBtnClick', { ...storage.get<object>('footerBtnClick'), [name]: { index, winName: home } })
    void idle().then(refreshUnread)
    if (route.openType === 'win') return pelDorouteVux({ ...route, islogin: 0 })

    current = name
    const curindex = opened.get(name)?.index ?? 0
    Object.assign(state, { active: index, headertype: String(headType ?? ''), curindex, isMissing: false })
    storage.set('lastRootFrame', current)
    setTimeout(() => H.sendEvent('lastRootFrame', { lastRootFrame: current }), 1000)
    await nextTick()
    if (!opened.has(name)) await open(route)
    fit()
  }

  /** Shows the page of the present tab where the header leaves it room, and hides the others. */
  function fit() {
    for (const [name, { headType, frame, group }] of opened) {
      const change = name === current ? { hidden: false, rect: area(headType) } : { hidden: true }
      if (group) engine.setFrameGroup(group, change)
      else if (frame) engine.setFrame(frame, change)
    }
  }

  /** The window is drawn anew and begins with its first tab: no other page may lie over that. */
  function leave() {
    current = tabs[0]?.name ?? ''
    fit()
  }

  async function open(route: Route) {
    const { name, headType } = route
    const isHome = name === home && route.url === 'index/index'
    if (isHome && hasCategories(header)) {
      const categories = header.dataset.map((category, i) => categoryFrame(name + i, category))
      openGroup(route, `${name}Group`, [{ name: 'home', page: pagePath('index/home') }, ...categories], 0)
    } else if (name.includes('circleNewGroup')) {
      const design = await pelDodivCacheVux('circle')
      state.ajaxdata.circlenew = (design?.[0]?.dataset ?? []) as CircleCategory[]
      openGroup(route, 'circleNewGroup', state.ajaxdata.circlenew.map(circleNewFrame))
    } else if (name.includes('circleGroup')) {
      const reply = await pelDoajaxRequestVux<CircleCategory[]>('friend_circle/cateOne', 'GET')
      state.ajaxdata.circle = Array.isArray(reply?.data) ? reply.data : []
      openGroup(route, 'circleGroup', state.ajaxdata.circle.map(circleGroupFrame))
    } else {
      opened.set(name, { headType, frame: name, index: 0 })
      const page = isHome ? { url: 'index/home', openType: 'frame' } : {}
      pelDorouteVux({ ...route, ...page, islogin: 0, rect: area(headType) })
    }
  }

  function openGroup({ name, headType }: Route, group: string, frames: FrameGroupOptions['frames'], preload = 1) {
    if (name === current) state.isMissing = !frames.length
    // Two taps may have asked for it.
    if (!frames.length || opened.has(name)) return
    const tab = { headType, group, index: 0 }
    opened.set(name, tab)
    engine.openFrameGroup({ name: group, rect: area(headType), frames, preload }, ({ index }) => {
      tab.index = index
      if (name === current) state.curindex = index
    })
  }

  /** Turns the group that is shown to one of its categories. */
  function pelDosetFrameGroupIndexVux(index: number) {
    const group = opened.get(current)?.group
    if (group) engine.setFrameGroupIndex(group, index, true)
  }

  let day = Date.now()

  /** Somebody else is logged in, and whatever lies over this window was the former user's; or it shows a former day. */
  function startAnew() {
    day = Date.now()
    for (const frame of engine.frameNames()) H.closeFrame(frame)
    for (const { group } of opened.values()) if (group) engine.closeFrameGroup(group)
    opened.clear()
    void pelDofootbtnVux(state.active)
  }
  on('otherUserEvent', startAnew)
  on('resume', () => isShownToday(day) || startAnew())

  /** The tab for which somebody logs in. Whoever comes back without a login doesn't want it any more. */
  let wanted: number | undefined
  on('loginSuccessEvent', () => wanted !== undefined && void pelDofootbtnVux(wanted))
  on('viewappear', () => (wanted = undefined))

  /** A tap on the tab bar. Some tabs are for users only; one that a user has opened before opens without a check. */
  async function footbtn(index: number) {
    const { name, islogin } = items[index].route
    const isFree = pelDoisNullVux(islogin) || (uid() && opened.has(name))
    if (isFree || (await pelDoisLoginOpenVux())) return pelDofootbtnVux(index)
    if (!uid()) wanted = index
  }

  return { state, pelDofootbtnVux, pelDosetFrameGroupIndexVux, footbtn, fit, leave }
}
