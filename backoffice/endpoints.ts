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
}

/** A call of somebody who is logged in; guests get 401 before the endpoint runs. */
export interface UserCall extends Call {
  user: User
}

export type Endpoint = (call: Call) => ServerReply | Promise<ServerReply>

/**
 * A table of endpoints, `controller/action` each. Controllers are found without regard to case, and a call
 * without an action means `index`, unless the table has the bare controller too.
 */
export const endpoints = (table: Record<string, Endpoint>) => table

/** An endpoint that needs somebody who is logged in. */
export const forUser =
  (answer: (call: UserCall) => ServerReply | Promise<ServerReply>): Endpoint =>
  (call) =>
    call.user ? answer(call as UserCall) : refuse('请先登录', 401)

export const ok = <T>(data: T, msg = ''): ServerReply<T> => ({ code: 1, msg, data })

export const refuse = <T>(msg: string, code: number | string = 0, data = '' as T): ServerReply<T> => ({ code, msg, data })
