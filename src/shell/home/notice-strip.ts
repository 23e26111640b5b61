import { onBeforeUnmount, onMounted } from 'vue'
import { H } from '@/engine/page'

/** The header's notice disappears when the page is scrolled down by this many pixels. */
const hideFrom = 150
const showBelow = 100
/**
 * Hiding the notice moves the top edge of the page, which scrolls it. So the next change has to wait this long, in
 * milliseconds.
 */
const restTime = 300

export function watchNoticeStrip(hasNotice: () => boolean) {
  let isShown = true
  let changedAt = -Infinity

  function watch() {
    if (!hasNotice()) return
    const wanted = isShown ? window.scrollY < hideFrom : window.scrollY < showBelow
    if (wanted === isShown || performance.now() - changedAt <= restTime) return
    isShown = wanted
    changedAt = performance.now()
    H.execScript('', '', 'setStepShow', wanted)
  }

  onMounted(() => {
    // The notice may still be hidden from the page before this one.
    H.execScript('', '', 'setStepShow', true)
    addEventListener('scroll', watch, { passive: true })
  })
  onBeforeUnmount(() => removeEventListener('scroll', watch))
}
