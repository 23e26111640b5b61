import { build } from '@config'
import type { Plain } from '@/engine/page'
import { device } from './functions/device'
import { pages } from './functions/pages'
import { payment } from './functions/payment'
import { sharing } from './functions/sharing'
import { texts } from './functions/texts'
import { userState } from './functions/user'

/* What web pages can ask of the app. Their names are known to the pages of the operator and of partners. */

export type WebFunctions = Record<string, (fields: Plain) => unknown>

const functions: WebFunctions = { ...pages, ...payment, ...userState, ...texts, ...sharing, ...device }

const trustedHosts = build.trustedHosts.split(',')

/** Pages of the app's own address have no origin here, and can't be told from others that have none. */
const isTrusted = (origin: string) => URL.canParse(origin) && trustedHosts.includes(new URL(origin).hostname)

/** A page's wish: the name of a function, and a record of what it needs. */
export interface Wish {
  call: string
  fields: Plain
}

export function readWish(message: unknown): Wish | undefined {
  const { call, fields } = Object(message)
  if (typeof call !== 'string') return undefined
  return { call, fields: typeof fields === 'object' && fields ? { ...fields } : {} }
}

/** Does what a shown page asks for, if it is a page that may ask. It hears nothing back. */
export function answerPage(message: unknown, origin: string) {
  const wish = readWish(message)
  if (wish && isTrusted(origin) && Object.hasOwn(functions, wish.call)) void functions[wish.call](wish.fields)
}
