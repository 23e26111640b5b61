import { onBeforeUnmount, onMounted } from 'vue'
import { H } from '@/engine/page'

/** The header's notice makes room while the page is scrolled down. */
const hideFrom = 150
const showBelow = 100
/** Moving the page's top edge scrolls it, so the next change waits until that is over. */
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
    // The page that was there before may have been scrolled down.
    H.execScript('', '', 'setStepShow', true)
    addEventListener('scroll', watch, { passive: true })
  })
  onBeforeUnmount(() => removeEventListener('scroll', watch))
}
