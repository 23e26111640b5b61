import { afterAll, vi } from 'vitest'
import './src/engine/substitutes.ts'

/* Runs before each test file. The environment is that of the file before; modules, page, storage and timers are new. */
vi.resetModules()
vi.useRealTimers()
globalThis.document?.body.replaceChildren()
globalThis.localStorage?.clear()

const { setTimeout: begin } = globalThis
const timers = new Set<ReturnType<typeof begin>>()
globalThis.setTimeout = ((...timer: Parameters<typeof begin>) => {
  const begun = begin(...timer)
  timers.add(begun)
  return begun
}) as typeof begin

afterAll(() => {
  vi.useRealTimers()
  timers.forEach(clearTimeout)
  globalThis.setTimeout = begin
})
