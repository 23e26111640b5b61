import type { WebSocket } from 'ws'
import { ticketsFor } from '../core/tickets.ts'
import type { Office } from '../office.ts'

const hours12 = 12 * 60

/** The keys with which a phone can send its picture to a room. */
const pushKeys = ticketsFor<{ room: string }>('push', hours12)

const path = 'partners/stream'

export const pullAddress = (siteUrl: string, room: string) => `${siteUrl}${path}?${new URLSearchParams({ room })}`

export const pushAddress = (office: Office, siteUrl: string, room: string) =>
  `${pullAddress(siteUrl, room)}&key=${pushKeys.issue(office, { room })}`

interface Stream {
  /** The connection that the picture comes from. */
  source?: WebSocket
  /** The id of the phone that films. */
  phone?: string
  /** The connections of the viewers, and whether each has got the start of the film: without it, the rest can't be played. */
  viewers: Map<WebSocket, boolean>
}

const streams = new WeakMap<Office, Map<string, Stream>>()

function streamsOf(office: Office) {
  const all = streams.get(office) ?? new Map<string, Stream>()
  streams.set(office, all)
  return all
}

/** Close codes after which a phone must not connect again: another phone sends now, or the key has expired. */
export const reasons = { replaced: 4001, refused: 4003 }

/** How many bytes may wait for one viewer. */
const mostWaiting = 2 * 1024 * 1024

/**
 * Passes the film of one phone on to all viewers of a room. For each new viewer, the sender gets the text "begin" and starts
 * the film again: first its type as a text, then binary pieces. Viewers get "silent" while nobody sends. If two phones send,
 * the newer one replaces the other.
 */
export function stream(office: Office, line: WebSocket, { searchParams }: URL) {
  const room = searchParams.get('room') ?? ''
  const key = searchParams.get('key')
  if (key !== null && pushKeys.read(office, key)?.room !== room) return line.close(reasons.refused)
  const all = streamsOf(office)
  const stream: Stream = all.get(room) ?? { viewers: new Map() }
  const { viewers } = stream
  all.set(room, stream)
  // Rooms can have any name, so empty ones are removed.
  line.on('close', () => {
    viewers.delete(line)
    if (stream.source === line) {
      stream.source = undefined
      for (const viewer of viewers.keys()) viewer.send('silent')
    }
    if (!stream.source && !viewers.size) all.delete(room)
  })

  if (key === null) {
    viewers.set(line, false)
    if (stream.source) stream.source.send('begin')
    else line.send('silent')
    return
  }
  const { source: former, phone: before } = stream
  stream.source = line
  stream.phone = searchParams.get('phone') ?? ''
  // The same phone connects again when it changes the microphone. Then the old connection just ends.
  former?.close(stream.phone === before ? undefined : reasons.replaced)
  line.on('message', (data, isBinary) => {
    for (const [viewer, hasBegun] of viewers) {
      if (!isBinary) viewers.set(viewer, true)
      if (isBinary && !hasBegun) continue
      // A viewer that is too slow is disconnected. It connects again and continues with the present.
      if (viewer.bufferedAmount > mostWaiting) viewer.close()
      else viewer.send(data, { binary: isBinary })
    }
  })
}
