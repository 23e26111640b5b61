import type { PhoneContext } from '../../phone/world'
import { openSocket } from '../socket'

/**
 * If no picture has come for so many milliseconds, a notice tells the viewer. `unsent` is the time after the server has
 * said that the anchor sends nothing.
 */
const timeout = { usual: 8000, unsent: 3000 }

/**
 * In seconds. If the picture is later than `hurried`, it plays a little faster; if it is later than `most`, it jumps to
 * `ideal`.
 */
const lag = { ideal: 0.3, hurried: 1, most: 3 }
const fasterRate = 1.08

/** The seconds of film that are kept after they were played. */
const keptSeconds = 10
const maxPieces = 200

/** Plays the stream of a live room. `fail` is called whenever no more data arrives. */
export function receiveStream(
  context: Pick<PhoneContext, 'online'>,
  video: HTMLVideoElement,
  address: string,
  fail: () => void,
) {
  let film = new MediaSource()
  let buffer: SourceBuffer | undefined
  /** Data from the server that the buffer hasn't taken yet. A text is the type of a new film, binary data are its pieces. */
  let pieces: (string | ArrayBuffer)[] = []
  /** The number of buffered parts. Between them are gaps. */
  let ranges = 0
  let timer = 0

  function stop() {
    socket.close()
    clearTimeout(timer)
    if (buffer) buffer.onupdateend = null
    video.onerror = null
    video.removeAttribute('src')
    video.load()
  }

  function waitForMore(time = timeout.usual) {
    clearTimeout(timer)
    timer = window.setTimeout(fail, time)
  }

  function startFilm() {
    buffer = undefined
    pieces = []
    ranges = 0
    film = new MediaSource()
    film.onsourceopen = append
    const url = URL.createObjectURL(film)
    video.src = url
    film.addEventListener('sourceopen', () => URL.revokeObjectURL(url))
  }

  /** Starts again with a new connection, as the buffered film can't be played. */
  function recover() {
    startFilm()
    socket.renew()
  }

  function beginWith(type: string) {
    if (buffer) {
      buffer.abort()
      buffer.changeType(type)
      // The time of each new film begins at 0. The offset puts it behind the former one.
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
    // Browsers stop at a gap. Setting the time takes them over it.
    if (buffered.length > ranges || behind > lag.most) video.currentTime = Math.max(start, end - lag.ideal)
    ranges = buffered.length
    video.playbackRate = behind > lag.hurried ? fasterRate : 1
    const past = video.currentTime - keptSeconds
    if (past > buffered.start(0) + keptSeconds) buffer.remove(0, past)
  }

  video.onerror = recover
  const socket = openSocket(context, address, {
    onMessage(data) {
      if (data === 'silent') return waitForMore(timeout.unsent)
      pieces.push(data)
      if (pieces.length > maxPieces) recover()
      else append()
    },
  })
  startFilm()
  waitForMore()
  return stop
}
