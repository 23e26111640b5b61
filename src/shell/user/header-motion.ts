import { computed, onBeforeUnmount, onMounted, ref } from 'vue'

/** The title row, in units of the 750 design, and what the reminder adds to it while it shows. */
const titleRow = 0.88
const reminder = 1.05

/**
 * The header area of the personal centre shrinks into a title bar while the page scrolls. Everything follows one number:
 * the share of the way that is done, 0 at the top and 1 or more once the bar stands.
 */
export function useHeaderMotion(inset: number, hasReminder: () => boolean) {
  const scrolled = ref(0)
  const follow = () => (scrolled.value = Math.max(0, window.scrollY))
  onMounted(() => addEventListener('scroll', follow, { passive: true }))
  onBeforeUnmount(() => removeEventListener('scroll', follow))

  const unit = () => document.documentElement.clientWidth / 7.5
  const threshold = computed(() => (titleRow + (hasReminder() ? reminder : 0)) * unit() + inset)
  const share = computed(() => scrolled.value / threshold.value)
  const isCompact = computed(() => scrolled.value > threshold.value)

  /** Sizes in rem, the unit of the design. */
  const block = computed(() =>
    isCompact.value
      ? { top: `${inset}px`, '--left': 1, '--avatar': 0.6, '--name': 0.76, '--login': 0.94 }
      : {
          top: `${threshold.value - scrolled.value}px`,
          '--left': 1.65 - 0.65 * share.value,
          '--avatar': 1.2 - 0.6 * share.value,
          // The name has come to the middle of the picture when the line below it is gone.
          '--name': Math.min(0.76, 0.36 + 1.6 * share.value),
          '--login': 1.2 - 0.26 * share.value,
        },
  )

  /** What has no place in the title bar is gone after a quarter of the way. */
  const details = computed(() => {
    const opacity = isCompact.value ? 0 : Math.max(0, 1 - 4 * share.value)
    return { opacity, visibility: opacity ? undefined : ('hidden' as const) }
  })

  return { isCompact, block, details }
}

interface Shown {
  isReviewed: boolean
  isUser: boolean
  hasNextLevel: boolean
  hasReminder: boolean
}

/** How far the coloured ground reaches down, in units of the design. */
export function groundHeight({ isReviewed, isUser, hasNextLevel, hasReminder }: Shown): number {
  const height = isReviewed ? (isUser ? 2.2 : 2.62) : isUser && hasNextLevel ? 4.61 : 3.6
  return height + (hasReminder ? reminder : 0)
}
