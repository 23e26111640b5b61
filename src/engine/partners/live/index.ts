import type { PhoneContext } from '../../phone/world'
import type { LivePlayer, LivePusher } from '../types'

/*
 * The code for live rooms is large, so it is loaded when the first one opens. By then the page that asked for it may
 * have been closed.
 */

const isInDocument = (element: HTMLElement) => element.ownerDocument.defaultView !== null

export const createLivePlayer = (context: Pick<PhoneContext, 'online'>): LivePlayer => ({
  open(into, stream) {
    let isWanted = true
    let stop = () => {
      isWanted = false
    }
    import('./player').then(
      ({ play }) => isWanted && isInDocument(into) && (stop = play(context, into, stream)),
      () => isWanted && stream.onError(),
    )
    return { stop: () => stop() }
  },
})

export function createLivePusher(context: Pick<PhoneContext, 'online'>): LivePusher {
  let pusher: Promise<LivePusher> | undefined

  /**
   * Calls that come before the code is loaded are made in their order afterwards. If loading fails, the next call tries
   * again.
   */
  const later =
    <Args extends unknown[]>(act: (pusher: LivePusher, ...args: Args) => void) =>
    (...args: Args) => {
      pusher ??= import('./pusher').then(({ createPusher }) => createPusher(context))
      pusher.then(
        (ready) => act(ready, ...args),
        () => (pusher = undefined),
      )
    }

  return {
    open: later((pusher, into) => isInDocument(into) && pusher.open(into)),
    start: later((pusher, address, onState) => pusher.start(address, onState)),
    stop: later((pusher) => pusher.stop()),
    rest: later((pusher, on) => pusher.rest(on)),
    switchCamera: later((pusher) => pusher.switchCamera()),
    setMirror: later((pusher, on, where) => pusher.setMirror(on, where)),
    setFlash: later((pusher, on) => pusher.setFlash(on)),
    setMute: later((pusher, on) => pusher.setMute(on)),
    setBeauty: later((pusher, values) => pusher.setBeauty(values)),
  }
}
