import type { Ground } from '../../phone/world'
import { layLine } from '../line'

/** How long a stream may be silent until viewers are told, and how long when the server says that nobody sends. */
const patience = { usual: 8000, unsent: 3000 }

/** How far the picture may lag behind, in seconds: first it runs a little faster, then it jumps. */
const lag = { ideal: 0.3, hurried: 1, most: 3 }
const hurry = 1.08

/** What is kept of the past, in seconds. */
const kept = 10
const mostPieces = 200

/** Plays the film of a live room while it is made. `fail` is called whenever nothing comes any more. */
export function receiveStream(
  ground: Pick<Ground, 'online'>,
  video: HTMLVideoElement,
  address: string,
  fail: () => void,
) {
  let film = new MediaSource()
  let buffer: SourceBuffer | undefined
  /** Types begin a film anew, all else are its pieces. */
  let pieces: (string | ArrayBuffer)[] = []
  /** How many parts the film has, with gaps between them. */
  let ranges = 0
  let timer = 0

  function stop() {
    line.close()
    clearTimeout(timer)
    if (buffer) buffer.onupdateend = null
    video.onerror = null
    video.removeAttribute('src')
    video.load()
  }

  function waitForMore(time = patience.usual) {
    clearTimeout(timer)
    timer = window.setTimeout(fail, time)
  }

  function show() {
    buffer = undefined
    pieces = []
    ranges = 0
    film = new MediaSource()
    film.onsourceopen = append
    const url = URL.createObjectURL(film)
    video.src = url
    film.addEventListener('sourceopen', () => URL.revokeObjectURL(url))
  }

  /** A film that can't be read is begun anew, as after a break of the line. */
  function recover() {
    show()
    line.renew()
  }

  function beginWith(type: string) {
    if (buffer) {
      buffer.abort()
      buffer.changeType(type)
      // Each beginning counts its time from zero; here it follows what came before.
      if (buffer.buffered.length) buffer.timestampOffset = buffer.buffered.end(buffer.buffered.length - 1)
      return
    }
    buffer = film.addSourceBuffer(type)
    buffer.onupdateend = () => {
      waitForMore()
      keepUp()
      append()
    }
  }

  function append() {
    if (film.readyState !== 'open') return
    try {
      while (pieces.length && !buffer?.updating) {
        const piece = pieces.shift()!
        if (typeof piece === 'string') beginWith(piece)
        else buffer?.appendBuffer(piece)
      }
    } catch {
      recover()
    }
  }

  function keepUp() {
    const { buffered } = video
    if (!buffer || !buffered.length) return
    const [start, end] = [buffered.start(buffered.length - 1), buffered.end(buffered.length - 1)]
    const behind = end - video.currentTime
    // Browsers play up to a gap, and go on behind it only when they are told to.
    if (buffered.length > ranges || behind > lag.most) video.currentTime = Math.max(start, end - lag.ideal)
    ranges = buffered.length
    video.playbackRate = behind > lag.hurried ? hurry : 1
    const past = video.currentTime - kept
    if (past > buffered.start(0) + kept) buffer.remove(0, past)
  }

  video.onerror = recover
  const line = layLine(ground, address, {
    hear(data) {
      if (data === 'silent') return waitForMore(patience.unsent)
      pieces.push(data)
      if (pieces.length > mostPieces) recover()
      else append()
    },
  })
  show()
  waitForMore()
  return stop
}
