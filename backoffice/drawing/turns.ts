import { AsyncLocalStorage } from 'node:async_hooks'
import { HTTPException } from 'hono/http-exception'
import { turns } from '../core/turns.ts'

interface Asker {
  /** Aborts when the client has closed the request. */
  signal?: AbortSignal
  /** True if this server hasn't made the address. Then only pictures from the cache are shown. */
  isStranger?: boolean
  hasTurn?: boolean
}

const asking = new AsyncLocalStorage<Asker>()

/** Runs `work`, and remembers who has asked for the picture. `inTurn` needs to know that. */
export const forAsker = asking.run.bind(asking) as <T>(asker: Asker, work: () => T) => T

/** Drawing and reading files share a few threads, so some of them must stay free. */
const drawing = turns({ most: 2 })

/** Draws when it is the caller's turn. Drawings within a drawing need no turn of their own. */
export async function inTurn<T>(draw: () => Promise<T>): Promise<T> {
  const asker = asking.getStore() ?? {}
  if (asker.hasTurn) return draw()
  if (asker.isStranger) throw new HTTPException(404)
  return drawing(() => forAsker({ ...asker, hasTurn: true }, draw), asker.signal)
}
