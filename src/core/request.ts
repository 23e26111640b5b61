import { md5 } from 'js-md5'
import { build } from '@config'
import { engine, guarded, storage, type Plain } from '@/engine/page'
import { siteUrl } from './addresses'
import { stored } from './globals'
import { pelDologinOutVux } from './logout'

/** The answer of the server to every call. */
export interface ServerReply<T = unknown> {
  /** 1 is success; what other codes mean is told by each endpoint. */
  code: number
  /** A text for the user. */
  msg: string
  data: T
}

/** The fields of a call: the caller's over those of the session, and the signature over all of them. */
export interface SignedRequest extends Plain {
  uid: string
  token: string
  loginTime: string
  timestamp: number
  terminalType: string
  version: string
  signToken: string
}

const timeout = 30_000
const version = '1.0.0'

let base = 'index.php?s=/newapi/'

/** Where calls go; it ends in an open query, so that fields follow with "&". */
export const serverUrl = () => siteUrl() + base

/** The fields of both records in a new one; the second wins. */
export const pelDoextendVux = <A extends object, B extends object>(first: A, second: B): A & B => ({
  ...first,
  ...second,
})

/** Records, lists and texts that look like them take no part in a signature. */
function isSigned(value: unknown) {
  if (value === undefined || value === null || value === 'undefined') return false
  return !/[{[]/.test(JSON.stringify(value))
}

/** The signature over a call's fields, by which the server knows that nobody changed them on the way. */
export function pelDosetAuthTokenVux(values: Plain): string {
  const pairs = Object.keys(values)
    .sort()
    .reverse()
    .filter((name) => isSigned(values[name]))
    .map((name) => `${name}=${values[name]}&`)
  const prefix = values.unionid ?? build.signPrefix
  return md5(`${prefix}${pairs.join('')}${build.serverAuthCode}`.toLowerCase())
}

function signedRequest(parameter: Plain): SignedRequest {
  const session = {
    uid: stored('uid'),
    token: stored('token'),
    loginTime: stored('loginTime'),
    timestamp: Date.now(),
    terminalType: 'app',
    version,
  }
  const values = pelDoextendVux(session, parameter)
  return { ...values, signToken: pelDosetAuthTokenVux(values) }
}

/** Form fields as a phone sends them: `a[b]=c` for records and lists; what has no value stays away. */
function formFields(values: Plain | unknown[], form = new URLSearchParams(), path = ''): URLSearchParams {
  for (const [name, value] of Object.entries(values)) {
    const field = path ? `${path}[${name}]` : name
    if (value === undefined || value === null) continue
    if (typeof value === 'object') formFields(value, form, field)
    else form.append(field, String(value))
  }
  return form
}

/** A reply, or nothing when none came: no connection, a time-out, an error status or something that is no reply. */
async function send<T>(url: string, options: RequestInit): Promise<ServerReply<T> | undefined> {
  if (engine.device.facts.connectionType === 'none') return undefined
  try {
    const response = await fetch(url, { ...options, signal: AbortSignal.timeout(timeout) })
    const reply = response.ok ? await response.json() : undefined
    // Some endpoints send their code as a text. What has none comes from something else than the server.
    const code = parseInt(reply?.code)
    return Number.isNaN(code) ? undefined : { ...reply, code }
  } catch {
    return undefined
  }
}

const endsSession = (code: number) => code === 401 || code === 402

/**
 * Calls the server. Either `callBack` runs with the reply, or `noReply` when there is none for the caller; the promise
 * tells the same. A reply that the session is over leads to the login window instead of to the caller.
 */
export async function pelDoajaxRequestVux<T = unknown>(
  url: string,
  method: string,
  parameter: Plain = {},
  callBack?: ((reply: ServerReply<T>) => void) | null,
  _loading?: boolean,
  changeUrl?: string,
  noReply?: () => void,
): Promise<ServerReply<T> | undefined> {
  if (changeUrl) base = changeUrl
  const request = signedRequest(parameter)
  const form = formFields(request)
  const isPost = method.toUpperCase() === 'POST'
  const reply = await (isPost
    ? send<T>(serverUrl() + url, { method: 'POST', body: form })
    : send<T>(`${serverUrl()}${url}&${form}`, { method: 'GET' }))

  if (reply && !endsSession(reply.code)) {
    guarded(() => callBack?.(reply))
    return reply
  }
  // The reply may be late: it speaks of the session in which the call was made, and there may be a newer one.
  if (reply && request.token === stored('token')) pelDologinOutVux()
  guarded(() => noReply?.())
  return undefined
}

/** Sends pictures that lie at local paths. On success `data` is the address under which the server keeps them. */
export async function pelDouploadImageVux(
  url: string,
  paths: string | string[],
  position: string,
  id = '',
  callback?: (reply?: ServerReply<string>) => void,
  isAvatar: 0 | 1 = 0,
): Promise<ServerReply<string> | undefined> {
  const files = [paths].flat().flatMap((path) => engine.device.files.blob(path) ?? [])
  const reply = files.length ? await upload(files) : undefined
  guarded(() => callback?.(reply))
  return reply

  function upload(files: Blob[]) {
    const form = new FormData()
    for (const file of files) form.append('file[]', file)
    const fields = {
      uid: stored('uid'),
      position,
      token: stored('token'),
      loginTime: stored('loginTime'),
      id,
      avatar: isAvatar,
    }
    for (const [name, value] of Object.entries(fields)) form.append(name, String(value))
    const firewallToken = storage.get('firewallToken') || build.firewallToken
    return send<string>(`${serverUrl()}${url}&firewallToken=${firewallToken}`, { method: 'POST', body: form })
  }
}
