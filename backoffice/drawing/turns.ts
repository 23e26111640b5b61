import { AsyncLocalStorage } from 'node:async_hooks'
import { HTTPException } from 'hono/http-exception'
import { turns } from '../core/turns.ts'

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
const drawing = turns({ most: 2 })

/** Draws when it is the asker's turn. All that a drawing needs is drawn in the same turn. */
export async function inTurn<T>(draw: () => Promise<T>): Promise<T> {
  const asker = asking.getStore() ?? {}
  if (asker.hasTurn) return draw()
  if (asker.isStranger) throw new HTTPException(404)
  return drawing(() => forAsker({ ...asker, hasTurn: true }, draw), asker.signal)
}
