/*
 * Checks in which order the queue starts work: `workshop` holds works open until `finish` ends the
 * oldest, and `begun` then shows who got the turns.
 */
import { expect, it } from 'vitest'
import { callsFrom } from './callers.ts'
import { turns } from './turns.ts'

/** Makes work that ends when the test says so, and records who has begun. */
function workshop(inTurn: ReturnType<typeof turns>) {
  const begun: string[] = []
  const ends: (() => void)[] = []
  const work = (caller: string, signal?: AbortSignal) =>
    callsFrom(caller, () =>
      inTurn(() => {
        begun.push(caller)
        return new Promise<void>((end) => ends.push(end))
      }, signal),
    )
  /** Ends the work that began first, and waits until the next one has begun. */
  const finish = async () => {
    // Right after a batch of requests `ends` is still empty, since `inTurn` awaits before it calls
    // the work. Such a call only lets the first ones begin.
    ends.shift()?.()
    await new Promise(setImmediate)
    // The queue frees a place in an immediate that is queued after the first one here, so the next
    // work has begun only by the second.
    await new Promise(setImmediate)
  }
  return { begun, work, finish }
}

it('lets nobody wait for all that somebody else has asked for', async () => {
  const { begun, work, finish } = workshop(turns({ most: 2 }))
  for (let i = 0; i < 50; i++) void work('crowd')
  void work('guest')
  await finish()
  await finish()
  expect(begun).toEqual(['crowd', 'crowd', 'guest'])
})

it('reads new requests between two works of one caller, which may block the thread', async () => {
  const inTurn = turns({ most: Infinity, each: 1 })
  const happened: string[] = []
  const work = () => callsFrom('crowd', () => inTurn(async () => happened.push('work')))
  await work()
  // The first work keeps this caller's only place until an immediate runs, so this one has to
  // wait.
  const second = work()
  // Runs after all promises that are settled already.
  await new Promise<void>((done) => process.nextTick(done))
  happened.push('request')
  await second
  expect(happened).toEqual(['work', 'request', 'work'])
})

it('leaves turns for other callers, and drops the requests of a caller who has left', async () => {
  const { begun, work, finish } = workshop(turns({ most: 3, each: 2 }))
  const visit = new AbortController()
  void work('crowd')
  void work('crowd')
  // Two works of the crowd run already and `each` is 2, so this waits although a third place is
  // free.
  const left = work('crowd', visit.signal)
  void work('guest')
  visit.abort()
  await expect(left).rejects.toThrow()
  await finish()
  await finish()
  expect(begun).toEqual(['crowd', 'crowd', 'guest'])
})
