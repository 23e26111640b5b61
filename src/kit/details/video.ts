import { ref, type Ref } from 'vue'
import { engine, H, on, storage } from '@/engine/page'

/** Pauses the only video of a page. */
export const pauseVideo = () => document.querySelector('video')?.pause()

/** Warns once in each run of the app. */
function tellMobileData() {
  if (engine.device.facts.connectionType === 'wifi' || storage.get('connectionType')) return
  H.toast('当前非wifi网络')
  storage.set('connectionType', 'wifi')
}

/**
 * Why the page can't be seen. This is followed from the page's start, as a video may be added while the page is
 * covered.
 */
const unseen = new Set<'covered' | 'away'>()
on('viewdisappear', () => unseen.add('covered'))
on('viewappear', () => unseen.delete('covered'))
on('pause', () => unseen.add('away'))
on('resume', () => unseen.delete('away'))

/**
 * The state of a video, for pages that draw their own controls. The video pauses while its window is covered or the app
 * is in the background. After that it plays on if it was playing.
 *
 *     const { isPlaying, toggle, listeners } = useVideo(useTemplateRef('video'))
 *
 *     <video ref="video" v-on="listeners" @click="toggle" />
 */
export function useVideo(video: Readonly<Ref<HTMLVideoElement | null>>) {
  const isPlaying = ref(false)
  /** False while the video still shows its poster. */
  const hasBegun = ref(false)

  const rest = () => (isPlaying.value = false)
  const listeners = {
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

  /** After an error a video has to be loaded again before it can play. It goes on at the same position. */
  function renew() {
    if (!video.value?.error) return
    const { currentTime } = video.value
    video.value.load()
    video.value.currentTime = currentTime
  }

  // `play` fails for a video that the browser can't play, and when a pause follows at once. Both bring the play button
  // back.
  function play() {
    renew()
    video.value?.play().catch(({ name }: DOMException) => {
      rest()
      if (name === 'NotSupportedError') H.toast('网络错误或视频已下架', 'middle')
    })
  }
  const pause = () => video.value?.pause()
  /**
   * Browsers may refuse to start a video with sound before the user taps something. It starts muted then, and the first
   * tap switches the sound on.
   */
  let isSilent = false
  function playByItself() {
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

  return { isPlaying, hasBegun, listeners, playByItself, play, pause, toggle }
}
