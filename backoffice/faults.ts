import { canonicalName, type ServerReply } from './endpoints.ts'

interface Fault {
  delay?: number
  silent?: boolean
  lost?: boolean
  reply?: ServerReply
}

/** Lets a test make any call late, silent or refused. The endpoint "*" stands for all that have no fault of their own. */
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

  /** No reply comes at all. The call is not carried out. */
  silence(endpoint: string) {
    this.#add(endpoint, { silent: true })
  }

  /** The call is carried out, and its answer gets lost on the way. */
  lose(endpoint: string) {
    this.#add(endpoint, { lost: true })
  }

  /** The call is answered with a refusal, or with `reply`, and not carried out. */
  refuse(endpoint: string, reply: ServerReply = { code: 0, msg: '服务器繁忙，请稍后再试', data: '' }) {
    this.#add(endpoint, { reply })
  }

  /** Ends the faults of one endpoint, or all. Calls on their way keep theirs. */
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
