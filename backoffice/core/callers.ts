import { AsyncLocalStorage } from 'node:async_hooks'

const caller = new AsyncLocalStorage<string>()

/** Does what a request asks for that comes from this address. */
export const callsFrom = <T>(address: string, work: () => T): T => caller.run(address, work)

/** The address from which the request at hand comes; empty for what the server does by itself. */
export const callerNow = () => caller.getStore() ?? ''
