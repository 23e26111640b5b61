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

/**
 * How a video stands, for controls of the page's own. It rests while its window is covered and while the app is away.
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
      isPlaying.value = hasBegun.value = true
      tellMobileData()
    },
    pause: rest,
    ended: rest,
  }

  // The browser refuses what it can't play, and a start that a pause overtakes. Either way the button is back.
  const play = () => void video.value?.play().catch(rest)
  const pause = () => video.value?.pause()
  const toggle = () => (isPlaying.value ? pause() : play())

  for (const reason of ['pause', 'viewdisappear']) on(reason, pause)

  return { isPlaying, hasBegun, news, play, pause, toggle }
}
