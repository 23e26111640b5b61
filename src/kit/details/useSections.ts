import { computed, onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** A part of the page to which a tab leads; the one without an anchor is its top. */
export interface Section {
  text: string
  anchor?: string
}

/** The header turns solid from here on. */
const solidFrom = 10

/** A section counts as reached when it comes so close to the header. */
const nearness = 8

/** Where the page stands among its sections, and the way to each. `header` is its height in pixels. */
export function useSections(sections: Ref<Section[]>, header: () => number) {
  const place = ref(0)
  const isSolid = ref(false)

  const top = ({ anchor }: Section) => {
    const element = anchor && document.getElementById(anchor)
    return element ? element.getBoundingClientRect().top + scrollY - header() - nearness : 0
  }

  /** Where a tap has led. Near the end of the page that may not be far enough to reach its section. */
  let landed = -1

  function follow() {
    isSolid.value = scrollY >= solidFrom
    if (scrollY === landed) return
    landed = -1
    place.value = Math.max(
      0,
      sections.value.findLastIndex((section) => scrollY > top(section)),
    )
  }

  onMounted(() => addEventListener('scroll', follow, { passive: true }))
  onBeforeUnmount(() => removeEventListener('scroll', follow))

  const current = computed({
    get: () => place.value,
    set(index) {
      place.value = index
      const section = sections.value[index]
      // At once: pictures that load on the way would move the section.
      scrollTo(0, section.anchor ? top(section) + 1 : 0)
      landed = scrollY
    },
  })

  return { current, isSolid }
}
