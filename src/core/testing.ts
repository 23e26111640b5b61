import { vi } from 'vitest'
import { storage, type Plain } from '@/engine/page'

export interface ServerCall {
  endpoint: string
  method: string
  address: string
  fields: Record<string, string>
}

type Answer = Plain | undefined

/**
 * Replaces the server in tests. `answers` has a reply for each endpoint, or a function that makes it from the fields.
 * Other calls get no reply. Returns the list of all calls.
 */
export function fakeServer(
  answers: Record<string, Answer | ((fields: Record<string, string>) => Answer | Promise<Answer>)>,
) {
  const calls: ServerCall[] = []
  vi.stubGlobal('fetch', async (address: string, options: RequestInit) => {
    const [, endpoint, query = ''] = address.match(/s=\/\w+\/([\w/]+)&?(.*)/) ?? []
    const form =
      options.body instanceof FormData
        ? [...options.body.entries()]
        : [...new URLSearchParams(String(options.body ?? query))]
    const fields = Object.fromEntries(form.map(([name, value]) => [name, String(value)]))
    calls.push({ endpoint, method: options.method ?? 'GET', address, fields })
    const answer = answers[endpoint]
    const reply = typeof answer === 'function' ? await answer(fields) : answer
    return reply ? Response.json(reply) : Response.error()
  })
  return calls
}

/** Logs in user 7, with a session that was just checked. */
export function logIn() {
  const now = Date.now()
  const session = { uid: 7, token: 'mine', loginTime: now, isLoginOpen: { time: String(Math.floor(now / 1000)) } }
  for (const [key, value] of Object.entries(session)) storage.set(key, value)
}
