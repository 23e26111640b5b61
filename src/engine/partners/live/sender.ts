import type { PhoneContext } from '../../phone/world'
import type { PushState } from '../types'
import { openSocket } from '../socket'

/** Video formats that browsers can record and play, the best one first. */
const types = (withSound: boolean) =>
  withSound
    ? ['video/webm;codecs="vp8,opus"', 'video/mp4;codecs="avc1.42E01F,mp4a.40.2"']
    : ['video/webm;codecs="vp8"', 'video/mp4;codecs="avc1.42E01F"']

const pieceLength = 200

/** One key frame each second: after a gap in the sound players show no picture until the next one. */
const quality = { videoBitsPerSecond: 900_000, videoKeyFrameIntervalDuration: 1000 }

/** The server recognises by this that several connections belong to one phone. */
const phone = String(Math.random()).slice(2)

const endOf: Record<number, PushState> = { 4001: 'replaced', 4003: 'refused' }

/**
 * Records a film and sends it in pieces. A viewer can only start at the beginning of a film. So a new recording starts
 * whenever the server reports a new viewer. The former one goes on until the new one has data.
 */
export function sendStream(
  context: Pick<PhoneContext, 'online'>,
  address: string,
  media: MediaStream,
  onState: (state: PushState) => void,
) {
  let recorder: MediaRecorder | undefined
  let next: MediaRecorder | undefined

  function begin() {
    if (next) return
    // A microphone that was unplugged has ended its track.
    const tracks = media.getTracks().filter(({ readyState }) => readyState === 'live')
    const type = types(tracks.length > 1).find((type) => MediaRecorder.isTypeSupported(type))
    if (!type) return
    const beginning = new MediaRecorder(new MediaStream(tracks), { mimeType: type, ...quality })
    next = beginning
    beginning.ondataavailable = ({ data }) => {
      if (beginning === next) {
        end(recorder)
        recorder = beginning
        next = undefined
        socket.send(type)
      }
      if (beginning === recorder) socket.send(data)
    }
    beginning.start(pieceLength)
  }

  function end(recorder: MediaRecorder | undefined) {
    if (recorder?.state !== 'recording') return
    recorder.ondataavailable = null
    recorder.stop()
  }

  function stop() {
    socket.close()
    end(recorder)
    end(next)
  }

  if (!context.online()) onState('lost')
  const socket = openSocket(context, `${address}&phone=${phone}`, {
    onOpen() {
      onState('sent')
      begin()
    },
    onMessage: begin,
    onLost: () => onState('lost'),
    onEnd(code) {
      stop()
      onState(endOf[code])
    },
  })
  return stop
}
