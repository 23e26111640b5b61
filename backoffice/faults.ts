import { canonicalName, type ServerReply } from './endpoints.ts'

interface Fault {
  delay?: number
  silent?: boolean
  lost?: boolean
  reply?: ServerReply
}

/** Lets tests delay, lose or refuse calls. The fault of "*" is for all endpoints that have none of their own. */
export class Faults {
  #byEndpoint = new Map<string, Fault>()

  #add(endpoint: string, fault: Fault) {
    const name = canonicalName(endpoint)
    this.#byEndpoint.set(name, { ...this.#byEndpoint.get(name), ...fault })
  }

  /** The reply comes so many milliseconds later. */
  delay(endpoint: string, ms: number) {
    this.#add(endpoint, { delay: ms })
  }

  /** There is no reply, and the call is not carried out. */
  silence(endpoint: string) {
    this.#add(endpoint, { silent: true })
  }

  /** The call is carried out, but there is no reply. */
  lose(endpoint: string) {
    this.#add(endpoint, { lost: true })
  }

  /** The call is answered with a refusal, or with `reply`, and not carried out. */
  refuse(endpoint: string, reply: ServerReply = { code: 0, msg: '服务器繁忙，请稍后再试', data: '' }) {
    this.#add(endpoint, { reply })
  }

  /** Ends the faults of one endpoint, or all faults. Calls that have already come keep theirs. */
  clear(endpoint?: string) {
    if (endpoint) this.#byEndpoint.delete(canonicalName(endpoint))
    else this.#byEndpoint.clear()
  }

  /** The fault of an endpoint, which may go by several names. */
  of(...names: string[]): Fault {
    const faults = [...names, '*'].map((name) => this.#byEndpoint.get(canonicalName(name)))
    return faults.find(Boolean) ?? {}
  }
}
