import { HTTPException } from 'hono/http-exception'
import { callerNow } from './callers.ts'

/** How many requests of one caller may wait. Further ones are refused. */
const mostWaiting = 200

interface Waiting {
  caller: string
  go: () => void
}

/**
 * A queue for expensive work: `most` at a time, and no more than `each` for one caller. The caller with the least running
 * work is next, so that many requests of one caller don't keep the others waiting.
 *
 *     const inTurn = turns({ most: 2 })
 *     await inTurn(() => draw(), request.signal)
 */
export function turns({ most, each = most }: { most: number; each?: number }) {
  const busy: string[] = []
  const waiting = new Set<Waiting>()
  const underWay = ({ caller }: Waiting) => busy.filter((other) => other === caller).length

  function next() {
    if (busy.length >= most) return
    const [first] = [...waiting]
      .filter((one) => underWay(one) < each)
      .sort((one, other) => underWay(one) - underWay(other))
    if (!first) return
    waiting.delete(first)
    busy.push(first.caller)
    first.go()
  }

  /** Runs the work when it is the caller's turn. It is dropped if `signal` aborts before. */
  return async function inTurn<T>(work: () => Promise<T>, signal?: AbortSignal): Promise<T> {
    const caller = callerNow()
    const others = [...waiting].filter((one) => one.caller === caller)
    if (others.length >= mostWaiting || signal?.aborted) throw new HTTPException(503)
    await new Promise<void>((go, leave) => {
      const one = { caller, go }
      waiting.add(one)
      signal?.addEventListener('abort', () => waiting.delete(one) && leave(new HTTPException(503)))
      next()
    })
    try {
      return await work()
    } finally {
      // The work may have blocked the thread. So the requests that came meanwhile are read before the next work begins.
      setImmediate(() => {
        busy.splice(busy.indexOf(caller), 1)
        next()
      })
    }
  }
}
