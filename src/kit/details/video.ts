import { ref, type Ref } from 'vue'
import { engine, H, on, storage } from '@/engine/page'

/** The page's one video stops when the user turns to something else. */
export const pauseVideo = () => document.querySelector('video')?.pause()

/** Said once in each run of the app. */
function tellMobileData() {
  if (engine.device.facts.connectionType === 'wifi' || storage.get('connectionType')) return
  H.toast('当前非wifi网络')
  storage.set('connectionType', 'wifi')
}

/** Why nobody sees the page. Known from its start, as videos may come into a page that is covered already. */
const unseen = new Set<'covered' | 'away'>()
on('viewdisappear', () => unseen.add('covered'))
on('viewappear', () => unseen.delete('covered'))
on('pause', () => unseen.add('away'))
on('resume', () => unseen.delete('away'))

/**
 * How a video stands, for controls of the page's own. It rests while its window is covered and while the app
 * is away, and then goes on if it was playing.
 *
 *     const { isPlaying, toggle, news } = useVideo(useTemplateRef('video'))
 *
 *     <video ref="video" v-on="news" @click="toggle" />
 */
export function useVideo(video: Readonly<Ref<HTMLVideoElement | null>>) {
  const isPlaying = ref(false)
  /** Until then it shows its poster. */
  const hasBegun = ref(false)

  const rest = () => (isPlaying.value = false)
  const news = {
    play() {
      if (unseen.size) return halt()
      isPlaying.value = hasBegun.value = true
      if (!video.value?.muted) H.sendEvent('videoPlays')
      tellMobileData()
    },
    pause: rest,
    ended: rest,
    error: rest,
  }

  /** What couldn't be fetched once plays no more until it is loaded anew. It goes on where it was. */
  function renew() {
    if (!video.value?.error) return
    const { currentTime } = video.value
    video.value.load()
    video.value.currentTime = currentTime
  }

  // The browser refuses what it can't play, and a start that a pause overtakes. Either way the button is back.
  function play() {
    renew()
    video.value?.play().catch(rest)
  }
  const pause = () => video.value?.pause()
  /** Browsers may let nothing begin with sound by itself: it begins without, and the first tap brings the sound. */
  let isSilent = false
  function begin() {
    if (!video.value?.paused || unseen.size) return
    video.value.play().catch(({ name }: DOMException) => {
      if (!video.value || name !== 'NotAllowedError') return rest()
      isSilent = video.value.muted = true
      play()
    })
  }

  function toggle() {
    if (!isSilent || !isPlaying.value) return isPlaying.value ? pause() : play()
    isSilent = video.value!.muted = false
  }

  let goesOn = false

  function halt() {
    const { paused = true, autoplay, played } = video.value ?? {}
    goesOn ||= !paused || Boolean(autoplay && !played?.length)
    pause()
  }

  function goOn() {
    if (unseen.size || !goesOn) return
    goesOn = false
    play()
  }

  for (const reason of ['pause', 'viewdisappear'] as const) on(reason, halt)
  for (const reason of ['resume', 'viewappear'] as const) on(reason, goOn)

  return { isPlaying, hasBegun, news, begin, play, pause, toggle }
}
