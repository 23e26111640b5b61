import { AsyncLocalStorage } from 'node:async_hooks'

const caller = new AsyncLocalStorage<string>()

/** Runs the work for a request from this address. */
export const callsFrom = <T>(address: string, work: () => T): T => caller.run(address, work)

/** The address that the current request comes from; empty outside requests. */
export const callerNow = () => caller.getStore() ?? ''
