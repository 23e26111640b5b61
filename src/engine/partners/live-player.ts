import type { Ground } from '../phone/world'
import type { LivePlayer } from './types'

export const createLivePlayer = ({ online }: Pick<Ground, 'online'>): LivePlayer => ({
  open(into, { address, onError }) {
    const video = into.ownerDocument.createElement('video')
    Object.assign(video, { src: address, autoplay: true, loop: true, playsInline: true, onerror: onError })
    video.style.cssText = 'width: 100%; height: 100%; object-fit: cover'
    into.replaceChildren(video)
    if (!online()) queueMicrotask(onError)
    return {
      stop() {
        video.onerror = null
        video.removeAttribute('src')
        video.load()
      },
    }
  },
})
