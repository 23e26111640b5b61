import type { WebSocket } from 'ws'
import { ticketsFor } from '../core/tickets.ts'
import type { Office } from '../office.ts'

const hours12 = 12 * 60

/** With these a phone may send pictures to a room. */
const pushKeys = ticketsFor<{ room: string }>('push', hours12)

const path = 'partners/stream'

export const pullAddress = (siteUrl: string, room: string) => `${siteUrl}${path}?${new URLSearchParams({ room })}`

export const pushAddress = (office: Office, siteUrl: string, room: string) =>
  `${pullAddress(siteUrl, room)}&key=${pushKeys.issue(office, { room })}`

interface Stream {
  /** The line on which the picture comes, and the phone that has the camera. */
  source?: WebSocket
  phone?: string
  /** Who watches, and whether they have got a beginning: without one nobody can read what follows. */
  viewers: Map<WebSocket, boolean>
}

const streams = new WeakMap<Office, Map<string, Stream>>()

function streamsOf(office: Office) {
  const all = streams.get(office) ?? new Map<string, Stream>()
  streams.set(office, all)
  return all
}

/** Why a phone shouldn't lay its line anew: another one shows the room, or the key isn't good any more. */
export const reasons = { replaced: 4001, refused: 4003 }

/** What may wait for somebody who watches. */
const mostWaiting = 2 * 1024 * 1024

/**
 * What one phone sends goes to all that watch. The sender begins anew whenever somebody comes (`"begin"`), and says so
 * with the type of what follows, as a text; everything else are pieces of the film. Who watches while nobody sends is told
 * (`"silent"`). The phone that has come last has the room.
 */
export function stream(office: Office, line: WebSocket, { searchParams }: URL) {
  const room = searchParams.get('room') ?? ''
  const key = searchParams.get('key')
  if (key !== null && pushKeys.read(office, key)?.room !== room) return line.close(reasons.refused)
  const all = streamsOf(office)
  const stream: Stream = all.get(room) ?? { viewers: new Map() }
  const { viewers } = stream
  all.set(room, stream)
  // Anybody can ask for any room: those without anyone in them are forgotten.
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
  // A phone begins anew with each microphone, and its lines may come in any order.
  former?.close(stream.phone === before ? undefined : reasons.replaced)
  line.on('message', (data, isBinary) => {
    for (const [viewer, hasBegun] of viewers) {
      if (!isBinary) viewers.set(viewer, true)
      if (isBinary && !hasBegun) continue
      // Whoever is too slow comes back, and goes on with what is new.
      if (viewer.bufferedAmount > mostWaiting) viewer.close()
      else viewer.send(data, { binary: isBinary })
    }
  })
}
