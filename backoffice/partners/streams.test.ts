import { EventEmitter } from 'node:events'
import { expect, it } from 'vitest'
import type { WebSocket } from 'ws'
import { Office } from '../index.ts'
import { pullAddress, pushAddress, reasons, stream } from './streams.ts'

const office = new Office()

class Line extends EventEmitter {
  heard: unknown[] = []
  bufferedAmount = 0
  send = (data: unknown) => this.heard.push(data)
  closed?: number
  close(reason: number) {
    this.closed = reason
    this.emit('close')
  }
}

function lay(address: string) {
  const line = new Line()
  stream(office, line as unknown as WebSocket, new URL(address))
  return line
}

it('shows a room from a beginning on, and only what its anchor sends', () => {
  const room = pullAddress('http://site/', '8010')
  const early = lay(room)
  const anchor = lay(pushAddress(office, 'http://site/', '8010'))
  anchor.emit('message', 'type', false)
  anchor.emit('message', 'piece 1', true)

  const late = lay(room)
  expect(anchor.heard).toEqual(['begin'])
  anchor.emit('message', 'piece 2', true)
  expect(late.heard).toEqual([])
  anchor.emit('message', 'type', false)
  anchor.emit('message', 'piece 3', true)
  expect(late.heard).toEqual(['type', 'piece 3'])

  const stranger = lay(`${room}&key=${new URL(pushAddress(office, 'http://site/', '8001')).searchParams.get('key')}`)
  stranger.emit('message', 'nonsense', true)
  expect(early.heard).toEqual(['silent', 'type', 'piece 1', 'piece 2', 'type', 'piece 3'])
  expect(stranger.closed).toBe(reasons.refused)

  // The anchor goes on with another phone.
  const next = lay(`${pushAddress(office, 'http://site/', '8010')}&phone=2`)
  expect([anchor.closed, late.heard.at(-1)]).toEqual([reasons.replaced, 'piece 3'])
  next.emit('close')
  expect(late.heard.at(-1)).toBe('silent')
})
