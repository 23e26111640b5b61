import { onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { engine, type FrameGroupOptions, type Rect } from '@/engine/page'

/** What stands above the pages and below them, in pixels. */
export type TabHeights = Record<'header' | 'footer', Readonly<Ref<number>>>

/**
 * The pages of a window with a tab bar: a frame for each tab, or a group of frames that turn by swiping. Each is opened
 * when its tab is first shown and only hidden afterwards, so that it stays as the user left it. `top` tells where the page
 * of a tab begins.
 *
 *     pages.show(tab)
 *     if (!pages.has(tab)) pages.openGroup(tab, { name: 'homeGroup', frames })
 */
export function useTabPages<Tab>(heights: TabHeights, top: (tab: Tab) => number) {
  /** The frame of a tab, or its group with the frame that it is turned to. */
  const opened = new Map<Tab, { name: string; index?: number }>()
  let shown: Tab | undefined
  /** Where the group on show is turned to. */
  const index = ref(0)

  function area(tab: Tab): Rect {
    const y = top(tab)
    return { y, h: engine.device.facts.winHeight - y - heights.footer.value }
  }

  /** Gives the page on show the room that there is, and hides the others. */
  function fit() {
    for (const [tab, { name, index }] of opened) {
      const change = tab === shown ? { hidden: false, rect: area(tab) } : { hidden: true }
      if (index === undefined) engine.setFrame(name, change)
      else engine.setFrameGroup(name, change)
    }
  }

  function show(tab: Tab) {
    shown = tab
    index.value = opened.get(tab)?.index ?? 0
    fit()
  }

  function openFrame(tab: Tab, name: string, open: (rect: Rect) => void) {
    opened.set(tab, { name })
    open(area(tab))
  }

  function openGroup(tab: Tab, group: FrameGroupOptions) {
    const page = { name: group.name, index: 0 }
    opened.set(tab, page)
    engine.openFrameGroup({ ...group, rect: area(tab) }, (turned) => {
      page.index = turned.index
      if (tab === shown) index.value = turned.index
    })
    // Another tab may be on show by now.
    fit()
  }

  /** Turns the group on show. */
  function turn(to: number) {
    const group = shown && opened.get(shown)
    if (group) engine.setFrameGroupIndex(group.name, to, true)
  }

  function close() {
    for (const { name, index } of opened.values()) {
      if (index === undefined) engine.closeFrame(name)
      else engine.closeFrameGroup(name)
    }
    opened.clear()
  }

  watch([heights.header, heights.footer], fit)
  onMounted(() => addEventListener('resize', fit))
  onBeforeUnmount(() => removeEventListener('resize', fit))

  return { index, has: (tab: Tab) => opened.has(tab), show, openFrame, openGroup, turn, close }
}
