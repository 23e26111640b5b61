import { AsyncLocalStorage } from 'node:async_hooks'
import { HTTPException } from 'hono/http-exception'

interface Asker {
  /** Tells when nobody waits for the picture any more. */
  signal?: AbortSignal
  /** Shown what was drawn before, and nothing new: the address wasn't made by this server. */
  isStranger?: boolean
  hasTurn?: boolean
}

const asking = new AsyncLocalStorage<Asker>()

/** Does what somebody's request for a picture needs. */
export const forAsker = asking.run.bind(asking) as <T>(asker: Asker, work: () => T) => T

/** Files are read by the same few threads that draw: some have to stay free. */
const mostAtOnce = 2
const mostWaiting = 200

let drawing = 0
const waiting = new Set<() => void>()

/** Waits in a short line, and leaves it with whoever asked. */
function turnOf({ signal }: Asker) {
  if (waiting.size >= mostWaiting || signal?.aborted) throw new HTTPException(503)
  return new Promise<void>((go, leave) => {
    waiting.add(go)
    signal?.addEventListener('abort', () => waiting.delete(go) && leave(new HTTPException(503)))
  })
}

function next() {
  const [go] = waiting
  if (!go) return drawing--
  waiting.delete(go)
  go()
}

/** Draws when it is the asker's turn. All that a drawing needs is drawn in the same turn. */
export async function inTurn<T>(draw: () => Promise<T>): Promise<T> {
  const asker = asking.getStore() ?? {}
  if (asker.hasTurn) return draw()
  if (asker.isStranger) throw new HTTPException(404)
  if (drawing < mostAtOnce) drawing++
  else await turnOf(asker)
  try {
    return await asking.run({ ...asker, hasTurn: true }, draw)
  } finally {
    next()
  }
}
