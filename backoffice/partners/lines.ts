import type { IncomingMessage, Server } from 'node:http'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { push } from './push.ts'
import { stream } from './streams.ts'
import { talk } from './talk.ts'

/** What answers when a phone opens a line that stays open, by its address. */
const services: Record<string, (office: Office, line: WebSocket, address: URL) => void> = {
  '/partners/push': push,
  '/partners/stream': stream,
  '/partners/talk': talk,
}

const phone = 'http://phone'
const largest = 4 * 1024 * 1024
const heartbeat = 25_000

/** Why a phone shouldn't lay its line anew: no partner answers here. */
const closed = 4000

/** Other sites can't use the lines of somebody who looks at them, and a phone without a connection has none. */
function isWelcome({ headers: { origin, host, cookie = '' } }: IncomingMessage) {
  // Pages without an origin of their own call it "null".
  const isOwn = !origin || (URL.canParse(origin) && new URL(origin).host === host)
  return isOwn && !/\bconnection=none\b/.test(cookie)
}

/** Answers lines to the partners, if there are any. Returns how to hang up all of them. */
export function answerLines(server: Server, office: Office, hasPartners = true) {
  const lines = new WebSocketServer({ noServer: true, maxPayload: largest })
  // Silence would look like a lost connection to whatever lies between here and the phones.
  const beat = setInterval(() => lines.clients.forEach((line) => line.ping()), heartbeat).unref()
  server.on('upgrade', (request, socket, head) => {
    const address = URL.canParse(request.url!, phone) ? new URL(request.url!, phone) : undefined
    const answer = own(services, address?.pathname)
    if (!address || !answer || !isWelcome(request)) return socket.destroy()
    lines.handleUpgrade(request, socket, head, (line) => {
      // What can't be read ends the line, and nothing else.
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
