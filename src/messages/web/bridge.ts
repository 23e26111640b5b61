import { build } from '@config'
import type { Plain } from '@/engine/page'
import { device } from './functions/device'
import { pages } from './functions/pages'
import { payment } from './functions/payment'
import { sharing } from './functions/sharing'
import { texts } from './functions/texts'
import { userState } from './functions/user'

/* The functions of the app that web pages can call. Pages of the operator and of partners rely on their names. */

export type WebFunctions = Record<string, (fields: Plain) => unknown>

const functions: WebFunctions = { ...pages, ...payment, ...userState, ...texts, ...sharing, ...device }

const trustedHosts = build.trustedHosts.split(',')

/** Sandboxed pages from the app's own address have the origin "null", as other pages may have. So they aren't trusted. */
const isTrusted = (origin: string) => URL.canParse(origin) && trustedHosts.includes(new URL(origin).hostname)

/** A web page's call of a function. */
interface WebCall {
  /** The name of the function. */
  call: string
  fields: Plain
}

export function readWebCall(message: unknown): WebCall | undefined {
  const { call, fields } = Object(message)
  if (typeof call !== 'string') return undefined
  return { call, fields: typeof fields === 'object' && fields ? { ...fields } : {} }
}

/** Runs the function that a web page calls, if its site is trusted. The page gets no answer. */
export function runWebCall(message: unknown, origin: string) {
  const webCall = readWebCall(message)
  if (webCall && isTrusted(origin) && Object.hasOwn(functions, webCall.call))
    void functions[webCall.call](webCall.fields)
}
