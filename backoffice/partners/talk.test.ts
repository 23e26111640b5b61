import { EventEmitter } from 'node:events'
import { expect, it } from 'vitest'
import type { WebSocket } from 'ws'
import { Office } from '../index.ts'
import { talk, talkSignatures } from './talk.ts'

it('closes a connection that sends far more than phones do', () => {
  const office = new Office()
  let isOpen = true
  const line = Object.assign(new EventEmitter(), { send() {}, close: () => (isOpen = false) })
  talk(office, line as unknown as WebSocket)
  const signature = talkSignatures.issue(office, { uid: 10002 })
  const login = (count: number) => {
    for (let i = 0; i < count; i++)
      line.emit('message', JSON.stringify({ id: i, act: 'login', user: '10002', signature }))
    return isOpen
  }
  expect(login(40)).toBe(true)
  office.advance(6000)
  expect(login(40)).toBe(true)
  expect(login(40)).toBe(false)
})
