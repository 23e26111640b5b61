import type { IncomingMessage, Server } from 'node:http'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { push } from './push.ts'
import { stream } from './streams.ts'
import { talk } from './talk.ts'

/** The services with web sockets, by path. */
const services: Record<string, (office: Office, line: WebSocket, address: URL) => void> = {
  '/partners/push': push,
  '/partners/stream': stream,
  '/partners/talk': talk,
}

const phone = 'http://phone'
const largest = 4 * 1024 * 1024
const heartbeat = 25_000

/** Close code: the partners are off, so the phone must not try again. */
const closed = 4000

/** Refuses pages of other sites, and phones whose device panel says "no connection". */
function isWelcome({ headers: { origin, host, cookie = '' } }: IncomingMessage) {
  // Sandboxed pages send the origin "null".
  const isOwn = !origin || (URL.canParse(origin) && new URL(origin).host === host)
  return isOwn && !/\bconnection=none\b/.test(cookie)
}

/** Answers the web sockets to partners. Returns a function that closes all of them. */
export function answerLines(server: Server, office: Office, hasPartners = true) {
  const lines = new WebSocketServer({ noServer: true, maxPayload: largest })
  // Proxies close silent connections.
  const beat = setInterval(() => lines.clients.forEach((line) => line.ping()), heartbeat).unref()
  server.on('upgrade', (request, socket, head) => {
    const address = URL.canParse(request.url!, phone) ? new URL(request.url!, phone) : undefined
    const answer = own(services, address?.pathname)
    if (!address || !answer || !isWelcome(request)) return socket.destroy()
    lines.handleUpgrade(request, socket, head, (line) => {
      // A damaged message ends this connection. Without a listener, the error would end the server.
      line.on('error', () => line.terminate())
      if (hasPartners) answer(office, line, address)
      else line.close(closed)
    })
  })
  return () => {
    clearInterval(beat)
    for (const line of lines.clients) line.terminate()
  }
}
