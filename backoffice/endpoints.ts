import type { Office } from './office.ts'
import type { User } from './accounts/users.ts'

/** The answer to every call. `code` 1 is success; 401 and 402 end the session. */
export interface ServerReply<T = unknown> {
  code: number | string
  msg: string
  data: T
}

/** A call whose signature and session have been checked. */
export interface Call {
  office: Office
  /** The user of the session; `undefined` for guests. */
  user: User | undefined
  /** The fields by name. Form fields are always texts. */
  fields: Record<string, string>
  files: File[]
  /** The address under which the app reaches this server, ending in "/". */
  siteUrl: string
  /** Whether the fields came in the body. Addresses stay in logs and in the browser's history. */
  isPost: boolean
}

/** A call of a logged-in user. Guests get 401 before the endpoint runs. */
export interface UserCall extends Call {
  user: User
}

export interface Endpoint {
  (call: Call): ServerReply | Promise<ServerReply>
  /** Fields that may be longer than other texts, because they list what the user has ticked. */
  lists?: string[]
}

export type Endpoints = Record<string, Endpoint>

/**
 * A table of endpoints, `controller/action` each. Controllers are found without regard to case, and a call
 * without an action means `index`, unless the table has the bare controller too. A name that begins with "/"
 * stands below another base: `/home/login/userscan`.
 */
export const endpoints = (table: Endpoints) => table

/** An endpoint for logged-in users only. */
export const forUser =
  (answer: (call: UserCall) => ServerReply | Promise<ServerReply>): Endpoint =>
  (call) =>
    call.user ? answer(call as UserCall) : refuse('请先登录', 401)

/** An endpoint for guests and users. A call with an expired session gets 401, so that the user logs in again. */
export const forGuestsToo =
  (answer: Endpoint): Endpoint =>
  (call) =>
    call.user || !call.fields.token ? answer(call) : refuse('请先登录', 401)

/** An endpoint that gets a password, a code or a token. These must be in the body. */
export const confidential =
  (answer: Endpoint): Endpoint =>
  (call) =>
    call.isPost ? answer(call) : refuse('请求方式错误')

/** An endpoint with fields that list what the user has ticked, and so may be long. */
export const withLists = (lists: string[], answer: Endpoint): Endpoint => Object.assign(answer, { lists })

export const ok = <T>(data: T, msg = ''): ServerReply<T> => ({ code: 1, msg, data })

export const refuse = <T>(msg: string, code: number | string = 0, data = '' as T): ServerReply<T> => ({
  code,
  msg,
  data,
})

/** The answer to a text that is longer than what the server keeps. */
export const tooLong = refuse('内容过长，请精简后再提交')

/** Gives all names of one endpoint the same form. */
export function canonicalName(name: string) {
  const [base, controller = '', ...action] = (name.startsWith('/') ? name.slice(1) : `newapi/${name}`).split('/')
  return [base, controller.toLowerCase(), ...action.filter(Boolean)].join('/')
}

/** Finds an endpoint by the name that the app calls. */
export function directory(tables: Endpoints[]) {
  const found = new Map<string, { name: string; answer: Endpoint }>()
  for (const [name, answer] of tables.flatMap((table) => Object.entries(table))) {
    const key = canonicalName(name)
    if (found.has(key)) throw new Error(`Two endpoints are called ${name}`)
    found.set(key, { name, answer })
  }
  return (name: string) => found.get(canonicalName(name)) ?? found.get(`${canonicalName(name)}/index`)
}
