import { HTTPException } from 'hono/http-exception'
import { callerNow } from './callers.ts'

/** So many requests of one caller may wait in a line. */
const mostWaiting = 200

interface Waiting {
  caller: string
  go: () => void
}

/**
 * A line for what the server can't do for all at once: `most` at a time, and no more than `each` for one caller. Whoever
 * has the least under way is next, so nobody waits long because somebody else asks for much.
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

  /** Does the work when it is the caller's turn. Who leaves before that is no longer waited for. */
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
      busy.splice(busy.indexOf(caller), 1)
      // Work may keep the only thread busy until its end. Others' requests are read before the next work begins.
      setImmediate(next)
    }
  }
}
