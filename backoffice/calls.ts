import { setTimeout as wait } from 'node:timers/promises'
import { userOf } from './accounts/sessions.ts'
import { settings } from './core/settings.ts'
import { build, signToken } from './core/signature.ts'
import { directory, refuse, spelling, type ServerReply } from './endpoints.ts'
import type { Office } from './office.ts'
import { tables } from './tables.ts'

const find = directory(tables)

const secrets = new Set(
  'token signToken firewallToken password passWord payPassword verifyToken accessToken lgtoken code check'.split(' '),
)

/** The name, the fields and the files of a call. The name stands in the address after the base: `s=/newapi/user/login`. */
async function read(request: Request) {
  const { searchParams } = new URL(request.url)
  const [, base, ...path] = (searchParams.get('s') ?? '').split('/')
  searchParams.delete('s')
  const form = request.method === 'POST' ? [...(await request.formData())] : []
  const texts = [...searchParams, ...form.filter((entry): entry is [string, string] => typeof entry[1] === 'string')]
  return {
    name: base === 'newapi' ? path.join('/') : `/${[base, ...path].join('/')}`,
    fields: Object.fromEntries(texts),
    files: form.flatMap(([, value]) => (typeof value === 'string' ? [] : value)),
  }
}

/** Uploads aren't signed; they show that they come through the app by the firewall token. */
function isGenuine(office: Office, name: string, fields: Record<string, string>) {
  if (spelling(name) !== spelling('upload_imgs/index')) return fields.signToken === signToken(fields)
  const { firewall_value: token } = settings(office).setting.base
  return [token, build.firewallToken].includes(fields.firewallToken)
}

function noteMissing(office: Office, name: string) {
  if (!office.missing.includes(name)) {
    office.missing.push(name)
    console.warn(`Nobody has written the endpoint ${name}`)
  }
  return refuse(`接口 ${name} 不存在`)
}

/** Answers a call of the app. */
export async function answerCall(office: Office, request: Request): Promise<ServerReply> {
  const call = await read(request).catch(() => undefined)
  if (!call) return refuse('请求格式错误')
  const { name, fields, files } = call
  const endpoint = find(name)
  const logged = Object.entries(fields).filter(([field]) => !secrets.has(field))
  office.log({ endpoint: endpoint?.name ?? name, fields: Object.fromEntries(logged), time: office.now() })

  const fault = office.faults.of(name, endpoint?.name ?? name)
  if (fault.delay) await wait(fault.delay)
  if (fault.silent) return new Promise(() => {})
  if (fault.reply) return fault.reply

  if (!endpoint) return noteMissing(office, name)
  if (!isGenuine(office, name, fields)) return refuse('签名错误')
  try {
    const { href: siteUrl } = new URL('/', request.url)
    const user = userOf(office, fields.uid, fields.token)
    return await endpoint.answer({ office, user, fields, files, siteUrl, isPost: request.method === 'POST' })
  } catch (failure) {
    office.failures.push(failure)
    console.error(`${name} failed:`, failure)
    return refuse('服务器开小差了，请稍后再试')
  }
}
