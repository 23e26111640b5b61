import { md5 } from 'js-md5'
import { build } from '@config'
import { engine, notePositions, storage, winName, type Plain } from '@/engine/page'
import { siteUrl } from './addresses'
import { hearTime, phoneNow, serverNow } from './clock'
import { stored } from './globals'
import { isLoginWindow, pelDologinOutVux } from './logout'

/** The answer of the server to every call. */
export interface ServerReply<T = unknown> {
  /** 1 is success; what other codes mean is told by each endpoint. */
  code: number
  /** A text for the user. */
  msg: string
  data: T
}

/** The fields of a call: the caller's, those of the session, and the signature over all of them. */
interface SignedRequest extends Plain {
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

/**
 * Where an endpoint is called; fields follow with "&". A name that begins with "/" stands below another base than most:
 * `/home/login/userscan`.
 */
const addressOf = (endpoint: string) =>
  `${siteUrl()}index.php?s=${endpoint.startsWith('/') ? '' : '/newapi/'}${endpoint}`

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
    timestamp: serverNow(),
    terminalType: 'app',
    version,
  }
  // Whoever calls is whose token it is, whatever a page remembers.
  const values = { ...session, ...parameter, uid: session.uid }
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

/** What a closed page still asks for belongs to what it has begun, and to its end. */
function send<T>(url: string, options: RequestInit) {
  const reply = fetchReply<T>(url, options)
  return engine.isOpen() ? reply : engine.finish(reply)
}

/** A reply, or nothing when none came: no connection, a time-out, an error status or something that is no reply. */
async function fetchReply<T>(url: string, options: RequestInit): Promise<ServerReply<T> | undefined> {
  if (engine.device.facts.connectionType === 'none') return undefined
  const sent = phoneNow()
  try {
    const response = await fetch(url, { ...options, signal: AbortSignal.timeout(timeout) })
    hearTime(response.headers.get('date'), sent)
    const reply = response.ok ? await response.json() : undefined
    notePositions()
    // Some endpoints send their code as a text. What has none comes from something else than the server.
    const code = parseInt(reply?.code)
    return Number.isNaN(code) ? undefined : { ...reply, code }
  } catch {
    // Closing a page ends its calls. Nobody is to read on the next one that there is no connection.
    return document.defaultView ? undefined : new Promise(() => {})
  }
}

/**
 * Whether a refusal speaks only of the moment. Others are answers: many a server refuses to list what there is none of, or to
 * tell of what is gone.
 */
export const isBusy = ({ code, msg }: ServerReply) => code !== 1 && /系统|服务器|繁忙|稍后/.test(msg)

/** Whether the server has said how things stand. Whoever gets no answer doesn't know what was done, and may ask again. */
export const isAnswer = <T>(reply: ServerReply<T> | 'session over' | undefined): reply is ServerReply<T> =>
  reply !== undefined && reply !== 'session over' && !isBusy(reply)

const endsSession = (code: number) => code === 401 || code === 402

let isRefused = false

/** Whether the latest answer was that only users get one, and nobody has logged in since. */
export const isClosed = () => isRefused && !stored('uid')

/** What stands where something would that only users see. */
export const needsLogin = '请先登录'

/**
 * Whoever has seen the login and left it doesn't want one now. Until they tap something elsewhere, nothing that a page asks
 * for by itself leads there again.
 */
export function watchTaps() {
  addEventListener('click', () => isLoginWindow(winName) || storage.remove('hasSeenLogin'), true)
}

/** Calls the server. When it says that the session is over, the user is led to the login window. */
export async function answerTo<T>(
  url: string,
  method: string,
  parameter: Plain,
): Promise<ServerReply<T> | 'session over' | undefined> {
  const request = signedRequest(parameter)
  const form = formFields(request)
  const isPost = method.toUpperCase() === 'POST'
  const reply = await (isPost
    ? send<T>(addressOf(url), { method: 'POST', body: form })
    : send<T>(`${addressOf(url)}&${form}`, { method: 'GET' }))

  if (reply) isRefused = endsSession(reply.code)
  if (!reply || !isRefused) return reply
  // The reply may be late: it speaks of the session in which the call was made, and there may be a newer one.
  if (request.token === stored('token') && (request.token || !storage.get('hasSeenLogin'))) pelDologinOutVux()
  return 'session over'
}

/** The same for those to whom it is all one why there is no answer yet: a busy server's is none. */
export async function pelDoajaxRequestVux<T = unknown>(
  url: string,
  method: string,
  parameter: Plain = {},
): Promise<ServerReply<T> | undefined> {
  const answer = await answerTo<T>(url, method, parameter)
  return isAnswer(answer) ? answer : undefined
}

/** Sends pictures that lie at local paths. On success `data` is the address under which the server keeps them. */
export async function pelDouploadImageVux(
  url: string,
  paths: string | string[],
  position: string,
  id = '',
  isAvatar: 0 | 1 = 0,
): Promise<ServerReply<string> | undefined> {
  const files = [paths].flat().flatMap((path) => engine.device.files.blob(path) ?? [])
  if (!files.length) return undefined
  const form = new FormData()
  for (const file of files) form.append('file[]', file)
  const session = { uid: stored('uid'), token: stored('token'), loginTime: stored('loginTime') }
  for (const [name, value] of Object.entries({ ...session, position, id, avatar: isAvatar }))
    form.append(name, String(value))
  const firewallToken = storage.get('firewallToken') || build.firewallToken
  // What it is for may follow when the user has left, such as a new avatar.
  return engine.finish(send<string>(`${addressOf(url)}&firewallToken=${firewallToken}`, { method: 'POST', body: form }))
}
