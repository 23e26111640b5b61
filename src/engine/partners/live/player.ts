import { watch } from 'vue'
import type { PhoneContext } from '../../phone/world'
import type { LivePlayer } from '../types'
import { receiveStream } from './receiver'

/** Every address that isn't a stream is a film, which is played in a loop. */
const isStream = (address: string) => new URL(address, location.href).pathname.endsWith('/partners/stream')

function playFilm(
  { online }: Pick<PhoneContext, 'online'>,
  video: HTMLVideoElement,
  address: string,
  fail: () => void,
) {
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

/** Plays a stream or a film in an element. Returns a function that stops it. */
export function play(
  context: Pick<PhoneContext, 'online'>,
  into: HTMLElement,
  { address, onError }: Stream,
): () => void {
  const video = into.ownerDocument.createElement('video')
  // iPhones play a stream only if it can't be sent to a television.
  Object.assign(video, { autoplay: true, playsInline: true, disableRemotePlayback: true })
  video.style.cssText = 'width: 100%; height: 100%; object-fit: cover'
  into.replaceChildren(video)
  // Browsers refuse sound until the user has touched the page. Then the video plays without sound.
  const playSilently = () => void video.play().catch(() => undefined)
  video.oncanplay = () =>
    void video.play().catch(() => {
      video.muted = true
      playSilently()
    })

  let isOpen = true
  // Browsers without `MediaSource` can't play a stream. `playFilm` then reports the failure.
  const begin = isStream(address) && 'MediaSource' in window ? receiveStream : playFilm
  const end = begin(context, video, address, () => isOpen && onError())
  function stop() {
    isOpen = false
    video.onerror = null
    end()
  }
  into.ownerDocument.defaultView!.addEventListener('pagehide', stop)
  return stop
}
