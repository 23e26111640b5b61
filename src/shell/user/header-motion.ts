import { computed, onBeforeUnmount, onMounted, ref } from 'vue'

/** The heights of the title bar and of the reminder, in rem. */
const titleRow = 0.88
const reminder = 1.05

/**
 * Shrinks the header of the personal centre into a title bar while the page scrolls. All sizes depend on `share`: 0 at
 * the top, and 1 or more when the title bar has its final size.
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

  /** Sizes in rem. */
  const block = computed(() =>
    isCompact.value
      ? { top: `${inset}px`, '--left': 1, '--avatar': 0.6, '--name': 0.76, '--login': 0.94 }
      : {
          top: `${threshold.value - scrolled.value}px`,
          '--left': 1.65 - 0.65 * share.value,
          '--avatar': 1.2 - 0.6 * share.value,
          // The name reaches the middle of the picture when the line below it has disappeared.
          '--name': Math.min(0.76, 0.36 + 1.6 * share.value),
          '--login': 1.2 - 0.26 * share.value,
        },
  )

  /** Fades out the parts that don't fit into the title bar. They have disappeared after a quarter of the way. */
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

/** The height of the coloured background, in rem. */
export function groundHeight({ isReviewed, isUser, hasNextLevel, hasReminder }: Shown): number {
  const height = isReviewed ? (isUser ? 2.2 : 2.62) : isUser && hasNextLevel ? 4.61 : 3.6
  return height + (hasReminder ? reminder : 0)
}
