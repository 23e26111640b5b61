import { expect, it } from 'vitest'
import { ref } from 'vue'
import { fakePhone } from '@/engine/testing'

/** A page with a video that starts as soon as it can play, which `load` simulates. */
async function startVideo() {
  const phone = fakePhone()
  const { useVideo } = await import('./video')
  const played = { length: 0 }
  const video = { paused: true, autoplay: true, played, play: async () => begin(), pause: () => (video.paused = true) }
  const { listeners } = useVideo(ref(video as unknown as HTMLVideoElement))
  function begin() {
    video.paused = false
    played.length = 1
    listeners.play()
  }
  return { tell: phone.tell, video, load: begin }
}

it('lets no video play that nobody sees, and goes on when somebody does', async () => {
  const { tell, video, load } = await startVideo()
  tell('viewdisappear')
  load()
  expect(video.paused).toBe(true)
  for (const event of ['pause', 'resume']) tell(event)
  expect(video.paused).toBe(true)
  tell('viewappear')
  expect(video.paused).toBe(false)

  video.pause()
  for (const event of ['pause', 'resume']) tell(event)
  expect(video.paused).toBe(true)
})
