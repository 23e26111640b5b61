import type { Ground } from '../../phone/world'
import type { PushState } from '../types'
import { layLine } from '../line'

/** What browsers can write and others can read, the best first. */
const types = (withSound: boolean) =>
  withSound
    ? ['video/webm;codecs="vp8,opus"', 'video/mp4;codecs="avc1.42E01F,mp4a.40.2"']
    : ['video/webm;codecs="vp8"', 'video/mp4;codecs="avc1.42E01F"']

const pieceLength = 200

/** After a gap in the sound, players have no picture until the next whole one; so there is one every second. */
const quality = { videoBitsPerSecond: 900_000, videoKeyFrameIntervalDuration: 1000 }

/** By this the server knows the lines of one phone. */
const phone = String(Math.random()).slice(2)

const ends: Record<number, PushState> = { 4001: 'replaced', 4003: 'refused' }

/**
 * Sends a film in pieces while it is made. Nobody can read a film from its middle, so it begins anew whenever somebody
 * comes; the former one goes on until then.
 */
export function sendStream(
  ground: Pick<Ground, 'online'>,
  address: string,
  media: MediaStream,
  onState: (state: PushState) => void,
) {
  let recorder: MediaRecorder | undefined
  let next: MediaRecorder | undefined

  function begin() {
    if (next) return
    // A microphone may have been pulled out.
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
        line.send(type)
      }
      if (beginning === recorder) line.send(data)
    }
    beginning.start(pieceLength)
  }

  function end(recorder: MediaRecorder | undefined) {
    if (recorder?.state !== 'recording') return
    recorder.ondataavailable = null
    recorder.stop()
  }

  function stop() {
    line.close()
    end(recorder)
    end(next)
  }

  if (!ground.online()) onState('lost')
  const line = layLine(ground, `${address}&phone=${phone}`, {
    open() {
      onState('sent')
      begin()
    },
    hear: begin,
    lose: () => onState('lost'),
    end(reason) {
      stop()
      onState(ends[reason])
    },
  })
  return stop
}
