import { onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { engine, type FrameGroupOptions, type Rect } from '@/engine/page'

/** The heights of the bars above and below the pages, in pixels. */
export type TabHeights = Record<'header' | 'footer', Readonly<Ref<number>>>

/**
 * The pages of a window with a tab bar. A tab has a frame, or a group of frames that change by swiping. A page is
 * opened when its tab is first shown. After that it is only hidden, and keeps its state. `top` returns the upper edge
 * of a tab's page.
 *
 *     pages.show(tab)
 *     if (!pages.has(tab)) pages.openGroup(tab, { name: 'homeGroup', frames })
 */
export function useTabPages<Tab>(heights: TabHeights, top: (tab: Tab) => number) {
  /** The frame of each tab that was shown. For a group it also has the position of the shown frame. */
  const opened = new Map<Tab, { name: string; index?: number }>()
  let shown: Tab | undefined
  /** The position of the shown frame in the shown group. */
  const index = ref(0)

  function area(tab: Tab): Rect {
    const y = top(tab)
    return { y, h: engine.device.facts.winHeight - y - heights.footer.value }
  }

  /** Fits the shown page between the bars, and hides the others. */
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
    // The user may have changed the tab meanwhile.
    fit()
  }

  /** Shows another frame of the shown group. */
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
