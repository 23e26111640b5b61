/*
 * Checks which web sockets `answerLines` refuses during the upgrade, and how it closes an accepted
 * one when the partners are off.
 */
import { EventEmitter, once } from 'node:events'
import type { Server } from 'node:http'
import { expect, it } from 'vitest'
import { WebSocket } from 'ws'
import { createServer, Office } from '../index.ts'
import { answerLines } from './lines.ts'

it.each([
  ['/partners/talk', 'null'],
  ['/partners/talk', 'http://elsewhere'],
  ['//', undefined],
])('hangs up whoever has no business here: %s from %s', (url, origin) => {
  const server = new EventEmitter()
  answerLines(server as Server, new Office())
  let isOpen = true
  // A bare emitter and a socket with only `destroy` suffice, because a refusal returns before
  // `handleUpgrade`. `//` fails earlier, as it can't be parsed as an address.
  server.emit('upgrade', { url, headers: { origin, host: 'site' } }, { destroy: () => (isOpen = false) })
  expect(isOpen).toBe(false)
})

it('has phones give up where no partner answers', async () => {
  const { url, close } = await createServer(new Office(), { partners: false })
  const [reason] = await once(new WebSocket(`${url}partners/push`), 'close')
  expect(reason).toBe(4000)
  await close()
})
