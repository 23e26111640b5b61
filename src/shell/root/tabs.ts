import { nextTick, reactive } from 'vue'
import {
  idle,
  keepFresh,
  openPage,
  pagePath,
  pelDoisLoginOpenVux,
  pelDoisNullVux,
  pelDorouteVux,
  refreshUnread,
  uid,
} from '@/core'
import { engine, H, on, storage } from '@/engine/page'
import { useTabPages, type LoadState, type TabHeights } from '@/kit'
import { hasCategories, isBelowHeader, type HeaderModule } from '../header/header-module'
import { designName } from '../modules/page-design'
import type { TabItem } from '../tab-bar/tab-item'
import { categoryFrame, circles, type CircleCategory } from './categories'

type Route = TabItem['route']

/** The tabs of a home window. */
export function useTabs(header: HeaderModule, items: TabItem[], heights: TabHeights) {
  const home = designName()
  const state = reactive({
    active: 0,
    headertype: '',
    dotnum: 0,
    ajaxdata: {} as Record<string, CircleCategory[]>,
    /** The state of the present tab's categories. Without them there is no page to show. */
    loadState: 'known' as LoadState,
  })

  const tabs = items.length ? items.map(({ route }) => route) : [header.private.route as Route | undefined]
  const pages = useTabPages<Route>(heights, ({ headType }) => (isBelowHeader(headType) ? heights.header.value : 0))

  /** Switches to a tab. Other windows call it by name. */
  async function pelDofootbtnVux(index: number) {
    const route = tabs[index]
    if (!route) return
    const { name, headType } = route
    storage.set('footerBtnClick', { ...storage.get<object>('footerBtnClick'), [name]: { index, winName: home } })
    void idle().then(refreshUnread)
    if (route.openType === 'win') return pelDorouteVux({ ...route, islogin: 0 })

    Object.assign(state, { active: index, headertype: String(headType ?? ''), loadState: 'known' })
    storage.set('lastRootFrame', name)
    // For pages that are open already. A page that opens now loads its data anyway.
    H.sendEvent('lastRootFrame', { lastRootFrame: name })
    await nextTick()
    pages.show(route)
    if (!pages.has(route)) open(route)
  }

  function open(route: Route) {
    const { name, url } = route
    const isHome = name === home && url === 'index/index'
    const circle = circles.find(({ group }) => name.includes(group))
    if (isHome && hasCategories(header)) {
      const categories = header.dataset.map((category, i) => categoryFrame(name + i, category))
      const frames = [{ name: 'home', page: pagePath('index/home') }, ...categories]
      pages.openGroup(route, { name: `${name}Group`, frames })
    } else if (circle) {
      void openCircle(route, circle)
    } else if (isHome) {
      // The page is transparent, as the background of the header continues behind it.
      pages.openFrame(route, name, (rect) => openPage('index/home', {}, { name, rect }))
    } else {
      pages.openFrame(route, name, (rect) => pelDorouteVux({ ...route, bgColor: '#f7f7f7', islogin: 0, rect }))
    }
  }

  async function openCircle(route: Route, { name, group, load, frame }: (typeof circles)[number]) {
    if (state.loadState === 'known') state.loadState = 'loading'
    const found = await load()
    const categories: CircleCategory[] = Array.isArray(found) ? found : []
    if (route === tabs[state.active]) state.loadState = categories.length ? 'known' : 'silent'
    tellOutcome(state.loadState !== 'silent')
    // The group may be open already, after a second tap.
    if (!categories.length || pages.has(route)) return
    state.ajaxdata[name] = categories
    pages.openGroup(route, { name: group, frames: categories.map(frame), preload: 1 })
  }

  const tellOutcome = keepFresh(() => state.loadState === 'silent' && open(tabs[state.active]!))

  /**
   * Another user has logged in. The popups over this window belonged to the former user, so they close, and the tabs
   * open again. The home page always opens, also behind another tab, as it handles messages and copied text.
   */
  on('otherUserEvent', () => {
    for (const frame of engine.frameNames()) H.closeFrame(frame)
    pages.close()
    if (state.active) open(tabs[0]!)
    void pelDofootbtnVux(state.active)
  })

  /** The tab that opens when the user returns from the login with an account. */
  let tabAfterLogin: number | undefined
  on('viewappear', () => {
    const index = tabAfterLogin
    tabAfterLogin = undefined
    if (index !== undefined && uid()) void pelDofootbtnVux(index)
  })

  /**
   * Handles a tap on the tab bar. Some tabs need a login. It isn't checked again for tabs that this user has opened
   * before.
   */
  async function footbtn(index: number) {
    const { route } = items[index]
    const isFree = pelDoisNullVux(route.islogin) || (uid() && pages.has(route))
    if (isFree || (await pelDoisLoginOpenVux())) return pelDofootbtnVux(index)
    if (!uid()) tabAfterLogin = index
  }

  return { state, pages, pelDofootbtnVux, footbtn }
}
