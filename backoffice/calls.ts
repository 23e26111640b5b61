import { setTimeout as wait } from 'node:timers/promises'
import { userOf } from './accounts/sessions.ts'
import { base } from './core/settings.ts'
import { build, signToken } from './core/signature.ts'
import { turns } from './core/turns.ts'
import { namesLostFile } from './core/uploads.ts'
import { directory, refuse, tooLong, canonicalName, type ServerReply } from './endpoints.ts'
import type { Office } from './office.ts'
import { once } from './once.ts'
import { tables } from './tables.ts'

const find = directory(tables)

const secrets = new Set(
  'token signToken firewallToken password passWord payPassword verifyToken accessToken lgtoken code check'.split(' '),
)

/** The name of the endpoint and the fields in the address of a call, such as `?s=/newapi/user/login&uid=1`. */
function readAddress(url: string) {
  const { searchParams } = new URL(url)
  const [, base, ...path] = (searchParams.get('s') ?? '').split('/')
  searchParams.delete('s')
  const name = base === 'newapi' ? path.join('/') : `/${[base, ...path].join('/')}`
  return { name, query: Object.fromEntries(searchParams) }
}

/** An order of 200 lines has about 2000 fields. */
const mostFields = 4000

/** Whether a body has too many fields. Counts the separators, because parsing so many fields would take long. */
function isCrowded(body: Buffer, mark: string) {
  let at = -1
  for (let count = 0; count <= mostFields; count++) if ((at = body.indexOf(mark, at + 1)) < 0) return false
  return true
}

async function formIn(request: Request): Promise<[name: string, value: FormDataEntryValue][]> {
  const type = request.headers.get('content-type') ?? ''
  const body = Buffer.from(await request.arrayBuffer())
  if (isCrowded(body, type.startsWith('multipart/') ? '\r\n\r\n' : '&')) throw new RangeError('Too many fields')
  return [...(await new Response(body, { headers: { 'content-type': type } }).formData())]
}

async function readBody(request: Request) {
  const form = request.method === 'POST' ? await formIn(request) : []
  return {
    texts: Object.fromEntries(form.filter((entry): entry is [string, string] => typeof entry[1] === 'string')),
    files: form.flatMap(([, value]) => (typeof value === 'string' ? [] : value)),
  }
}

/** Calls with a file. They have no signature, but a firewall token in their address. */
const uploads = ['upload_imgs/index'].map(canonicalName)

const isUpload = (name: string) => uploads.includes(canonicalName(name))

export const bringsFile = (url: string) => isUpload(readAddress(url).name)

const hasFirewallToken = (office: Office, { firewallToken }: Record<string, string>) =>
  [base(office).firewall_value, build.firewallToken].includes(firewallToken)

/** How many bytes a call may have. */
export const mostBytes = (url: string) => (bringsFile(url) ? 12 * 1024 * 1024 : 256 * 1024)

/** Longer texts are refused: people write less, and records are stored for years. */
const longestField = 2000

const isTooLong = (fields: Record<string, string>, lists: string[] = []) =>
  Object.entries(fields).some(
    ([name, text]) => name.length > 100 || (text.length > longestField && !lists.includes(name)),
  )

const mostMissing = 100

function noteMissing(office: Office, name: string) {
  if (!office.missing.includes(name) && office.missing.length < mostMissing) {
    office.missing.push(name)
    console.warn(`Nobody has written the endpoint ${name}`)
  }
  return refuse(`接口 ${name} 不存在`)
}

/** One phone that sends many calls at once doesn't keep the others waiting. */
const inTurn = turns({ most: Infinity, each: 1 })

/**
 * Answers a call of the app. Calls that change something have a `callMark`: a call with the same mark is the same call, sent
 * again. 'lost' means that there is no answer.
 */
export async function answerCall(office: Office, request: Request): Promise<ServerReply | 'lost'> {
  const { name, query } = readAddress(request.url)
  if (isUpload(name) && !hasFirewallToken(office, query)) return refuse('签名错误')
  const body = await readBody(request).catch(() => undefined)
  if (!body) return refuse('请求格式错误')
  const { files, texts } = body
  const sent = { ...query, ...texts }
  if (!isUpload(name) && sent.signToken !== signToken(sent)) return refuse('签名错误')
  const { callMark, isOwed, ...fields } = sent

  const endpoint = find(name)
  const logged = Object.entries(fields).filter(([field]) => !secrets.has(field))
  office.log({ endpoint: endpoint?.name ?? name, fields: Object.fromEntries(logged), time: office.now() })

  const fault = office.faults.of(name, endpoint?.name ?? name)
  if (fault.delay) await wait(fault.delay)
  if (fault.silent) return new Promise((end) => request.signal.addEventListener('abort', () => end('lost')))
  if (fault.reply) return fault.reply

  if (!endpoint) return noteMissing(office, name)
  if (isTooLong(fields, endpoint.answer.lists)) return tooLong
  if (await namesLostFile(office, fields)) return refuse('图片或视频已失效，请重新上传')
  try {
    const { href: siteUrl } = new URL('/', request.url)
    const user = userOf(office, fields.uid, fields.token)
    const act = () => endpoint.answer({ office, user, fields, files, siteUrl, isPost: request.method === 'POST' })
    const reply = await inTurn(async () =>
      user && callMark ? once(office, user, { endpoint: name, callMark, isOwed: isOwed === '1' }, act) : act(),
    )
    return fault.lost ? 'lost' : reply
  } catch (failure) {
    office.report(name, failure)
    return 'lost'
  }
}
