import { afterEach, expect, it, vi } from 'vitest'
import { createMessenger } from './messenger'
import type { PartnerServer } from './server'

afterEach(() => void vi.unstubAllGlobals())

/** A fake service that accepts every account it knows. */
function service() {
  const lines: Line[] = []

  class Line {
    static readonly OPEN = 1
    readyState = 0
    bufferedAmount = 0
    heard: string[] = []
    onopen?: () => void
    onmessage?: (event: { data: string }) => void
    onclose?: (event: { code: number }) => void

    constructor() {
      lines.push(this)
      queueMicrotask(() => {
        this.readyState = Line.OPEN
        this.onopen?.()
      })
    }

    send(text: string) {
      const { id, act } = JSON.parse(text)
      this.heard.push(act)
      queueMicrotask(() => this.onmessage?.({ data: JSON.stringify({ id, ok: this.heard[0] === 'login' }) }))
    }
  }

  vi.stubGlobal('WebSocket', Line)
  return lines
}

it('is known on a new line, too, after one that broke while nobody was in a group', async () => {
  const lines = service()
  const server = { address: () => new URL('http://site/partners/talk') } as unknown as PartnerServer
  const messenger = createMessenger({ online: () => true, emit: () => false }, server)
  await messenger.login('10003', 'signature')
  lines[0].onclose?.({ code: 1006 })

  expect(await messenger.join('live-8001')).toBe(true)
  expect(lines[1].heard.slice(0, 2)).toEqual(['login', 'join'])
})
