import { watch } from 'vue'
import type { Ground } from '../../phone/world'
import type { LivePlayer } from '../types'
import { receiveStream } from './receiver'

/** Other addresses are films, which are shown again and again. */
const isStream = (address: string) => new URL(address, location.href).pathname.endsWith('/partners/stream')

function playFilm({ online }: Pick<Ground, 'online'>, video: HTMLVideoElement, address: string, fail: () => void) {
  Object.assign(video, { src: address, loop: true, onerror: fail })
  if (!online()) queueMicrotask(fail)
  const stopWatching = watch(online, (isOnline) => {
    if (isOnline && video.error) video.src = address
  })
  return () => {
    stopWatching()
    video.removeAttribute('src')
    video.load()
  }
}

type Stream = Parameters<LivePlayer['open']>[1]

/** Fills an element with what an address brings, and gives the way to end that. */
export function play(ground: Pick<Ground, 'online'>, into: HTMLElement, { address, onError }: Stream): () => void {
  const video = into.ownerDocument.createElement('video')
  // iPhones play no stream that could be sent on to a television.
  Object.assign(video, { autoplay: true, playsInline: true, disableRemotePlayback: true })
  video.style.cssText = 'width: 100%; height: 100%; object-fit: cover'
  into.replaceChildren(video)
  // Browsers let nobody be surprised by sound: who comes without a touch sees the picture alone.
  const playSilently = () => void video.play().catch(() => undefined)
  video.oncanplay = () =>
    void video.play().catch(() => {
      video.muted = true
      playSilently()
    })

  let isOpen = true
  // Some phones can't play what is still being made; to them it is a film that fails.
  const begin = isStream(address) && 'MediaSource' in window ? receiveStream : playFilm
  const end = begin(ground, video, address, () => isOpen && onError())
  function stop() {
    isOpen = false
    video.onerror = null
    end()
  }
  into.ownerDocument.defaultView!.addEventListener('pagehide', stop)
  return stop
}
