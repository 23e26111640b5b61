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
  /** Who is logged in, told by the session and by nothing else. */
  user: User | undefined
  /** The fields by name. Form fields are always texts. */
  fields: Record<string, string>
  files: File[]
  /** The address under which the app reaches this server, ending in "/". */
  siteUrl: string
  /** Whether the fields came in the body, where no log and no history keeps them. */
  isPost: boolean
}

/** A call of somebody who is logged in; guests get 401 before the endpoint runs. */
export interface UserCall extends Call {
  user: User
}

export interface Endpoint {
  (call: Call): ServerReply | Promise<ServerReply>
  /** Fields that name whatever somebody ticked, and grow with it. */
  lists?: string[]
}

export type Endpoints = Record<string, Endpoint>

/**
 * A table of endpoints, `controller/action` each. Controllers are found without regard to case, and a call
 * without an action means `index`, unless the table has the bare controller too. A name that begins with "/"
 * stands below another base: `/home/login/userscan`.
 */
export const endpoints = (table: Endpoints) => table

/** An endpoint that needs somebody who is logged in. */
export const forUser =
  (answer: (call: UserCall) => ServerReply | Promise<ServerReply>): Endpoint =>
  (call) =>
    call.user ? answer(call as UserCall) : refuse('请先登录', 401)

/** An endpoint that has something for guests, too. Whoever comes with a session that is over is none, and hears so. */
export const forGuestsToo =
  (answer: Endpoint): Endpoint =>
  (call) =>
    call.user || !call.fields.token ? answer(call) : refuse('请先登录', 401)

/** An endpoint that gets a password, a code or a token: it takes them from the body only. */
export const confidential =
  (answer: Endpoint): Endpoint =>
  (call) =>
    call.isPost ? answer(call) : refuse('请求方式错误')

/** An endpoint of which some fields are lists: those may be longer than any text that people write. */
export const withLists = (lists: string[], answer: Endpoint): Endpoint => Object.assign(answer, { lists })

export const ok = <T>(data: T, msg = ''): ServerReply<T> => ({ code: 1, msg, data })

export const refuse = <T>(msg: string, code: number | string = 0, data = '' as T): ServerReply<T> => ({
  code,
  msg,
  data,
})

/** The answer to a text that is longer than what the server keeps. */
export const tooLong = refuse('内容过长，请精简后再提交')

/** One spelling for all names that mean the same endpoint. */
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
