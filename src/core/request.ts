import { md5 } from 'js-md5'
import { build } from '@config'
import { engine, notePositions, storage, winName, type Plain } from '@/engine/page'
import { siteUrl } from './addresses'
import { learnServerTime, phoneNow, serverNow } from './clock'
import { stored } from './globals'
import { isLoginWindow, pelDologinOutVux } from './logout'

/** The server's reply to a call. */
export interface ServerReply<T = unknown> {
  /** 1: success. The meaning of other codes depends on the endpoint. */
  code: number
  /** A text for the user. */
  msg: string
  data: T
}

/** The fields of a call, with those of the session and the signature. */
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
 * The address of an endpoint; fields follow with "&". Names that begin with "/", such as `/home/login/userscan`, don't
 * lie below `/newapi/`.
 */
const addressOf = (endpoint: string) =>
  `${siteUrl()}index.php?s=${endpoint.startsWith('/') ? '' : '/newapi/'}${endpoint}`

/** Records, lists and texts with brackets aren't part of the signature. */
function isSigned(value: unknown) {
  if (value === undefined || value === null || value === 'undefined') return false
  return !/[{[]/.test(JSON.stringify(value))
}

/** The signature of a call, by which the server notices changed fields. */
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
  // `uid` always comes from the session, never from the caller: it has to match the token.
  const values = { ...session, ...parameter, uid: session.uid }
  return { ...values, signToken: pelDosetAuthTokenVux(values) }
}

/** Form fields as phones send them: `a[b]=c` for records and lists. Fields without a value are left out. */
function formFields(values: Plain | unknown[], form = new URLSearchParams(), path = ''): URLSearchParams {
  for (const [name, value] of Object.entries(values)) {
    const field = path ? `${path}[${name}]` : name
    if (value === undefined || value === null) continue
    if (typeof value === 'object') formFields(value, form, field)
    else form.append(field, String(value))
  }
  return form
}

/** A call made after the page was closed keeps its document alive until it is answered. */
function send<T>(url: string, options: RequestInit) {
  const reply = fetchReply<T>(url, options)
  return engine.isOpen() ? reply : engine.finish(reply)
}

/**
 * Resolves to `undefined` when no reply came: no connection, a time-out, an error status, or something that isn't a
 * reply.
 */
async function fetchReply<T>(url: string, options: RequestInit): Promise<ServerReply<T> | undefined> {
  if (engine.device.facts.connectionType === 'none') return undefined
  const sent = phoneNow()
  try {
    const response = await fetch(url, { ...options, signal: AbortSignal.timeout(timeout) })
    learnServerTime(response.headers.get('date'), sent)
    const reply = response.ok ? await response.json() : undefined
    notePositions()
    // Some endpoints send the code as a text. Without a code the answer isn't from our server.
    const code = parseInt(reply?.code)
    return Number.isNaN(code) ? undefined : { ...reply, code }
  } catch {
    // Closing a page aborts its calls. They never settle, or a message about the connection would appear on the next
    // page.
    return document.defaultView ? undefined : new Promise(() => {})
  }
}

/** Whether the server is only busy. Other refusals are answers: many endpoints refuse when there is nothing to show. */
export const isBusy = ({ code, msg }: ServerReply) => code !== 1 && /系统|服务器|繁忙|稍后/.test(msg)

/**
 * Whether the server has really answered. If not, nobody knows whether a change was made, and the call may be repeated.
 */
export const isAnswer = <T>(reply: ServerReply<T> | 'session over' | undefined): reply is ServerReply<T> =>
  reply !== undefined && reply !== 'session over' && !isBusy(reply)

const endsSession = (code: number) => code === 401 || code === 402

let isRefused = false

/** Whether the latest call was refused because it needs a login, and nobody has logged in since. */
export const lacksLogin = () => isRefused && !stored('uid')

/** The text in place of content that needs a login. */
export const loginHint = '请先登录'

/** What a footer says in place of content that hasn't come. */
export const failureOf = (why?: 'session over' | ServerReply) =>
  why === 'session over'
    ? { network: true, hasmore: false, nodata: true, refusal: loginHint }
    : { network: false, refusal: why?.msg ?? '' }

/**
 * After the user has closed the login window, calls that pages make by themselves don't open it again. Once the user has
 * tapped something, they may.
 */
export function allowLoginAfterTap() {
  addEventListener('click', () => isLoginWindow(winName) || storage.remove('hasSeenLogin'), true)
}

/** Calls the server. If the session is over, the login window opens. */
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
  // The reply may be about an earlier session than the present one.
  if (request.token === stored('token') && (request.token || !storage.get('hasSeenLogin'))) pelDologinOutVux()
  return 'session over'
}

/** Like `answerTo`, but `undefined` whenever there is no usable answer: offline, server busy, session over. */
export async function pelDoajaxRequestVux<T = unknown>(
  url: string,
  method: string,
  parameter: Plain = {},
): Promise<ServerReply<T> | undefined> {
  const answer = await answerTo<T>(url, method, parameter)
  return isAnswer(answer) ? answer : undefined
}

/** Uploads pictures from local paths. If it worked, `data` is their address on the server. */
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
  // The upload goes on when the page is closed, and so does what follows it, such as setting the avatar.
  return engine.finish(send<string>(`${addressOf(url)}&firewallToken=${firewallToken}`, { method: 'POST', body: form }))
}
