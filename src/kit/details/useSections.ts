import { onBeforeUnmount, onMounted, readonly, ref, type Ref } from 'vue'

/** A part of the page that has a tab in the header. The one without an anchor is the top of the page. */
export interface Section {
  text: string
  anchor?: string
}

/** From this scroll position on, in pixels, the header is solid. */
const solidFrom = 10

/** A section is the current one from this many pixels below the header on. */
const nearness = 8

/**
 * Tells to which section the page is scrolled, and scrolls to another one with `goTo`. `header` returns the height of the
 * header in pixels.
 */
export function useSections(sections: Ref<Section[]>, header: () => number) {
  const current = ref(0)
  const isSolid = ref(false)

  const top = ({ anchor }: Section) => {
    const element = anchor && document.getElementById(anchor)
    return element ? element.getBoundingClientRect().top + scrollY - header() - nearness : 0
  }

  /**
   * The scroll position after a tap on a tab. The last sections may be too short to reach the header, so there the
   * tapped tab stays the current one.
   */
  let landed = -1

  function follow() {
    isSolid.value = scrollY >= solidFrom
    if (scrollY === landed) return
    landed = -1
    current.value = Math.max(
      0,
      sections.value.findLastIndex((section) => scrollY > top(section)),
    )
  }

  onMounted(() => addEventListener('scroll', follow, { passive: true }))
  onBeforeUnmount(() => removeEventListener('scroll', follow))

  function goTo(index: number) {
    current.value = index
    const section = sections.value[index]
    // Without a smooth motion: pictures that load meanwhile would move the section.
    scrollTo(0, section.anchor ? top(section) + 1 : 0)
    landed = scrollY
  }

  return { current: readonly(current), goTo, isSolid }
}
