import { signIn } from './accounts/sessions.ts'
import { userByMobile } from './accounts/users.ts'
import { uploadAddress } from './core/addresses.ts'
import { signToken } from './core/signature.ts'
import type { ServerReply } from './endpoints.ts'
import { Office } from './office.ts'
import { application } from './server.ts'

/** Any fields; the tests know what they asked for. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Data = any

/** The address of an uploaded picture. `phoneAt` puts it there. */
export const picture = uploadAddress('holiday.png')

type Fields = Record<string, string | number | undefined>

const month = 30 * 24 * 60 * 60

/**
 * A phone that calls an office as the app does, without a network.
 *
 *     const phone = phoneAt(new Office(), '13800000004')
 *     expect(await phone.get('user/getCode')).toMatchObject({ code: 1 })
 */
export function phoneAt(office = new Office(), mobile?: string) {
  const server = application(office)
  void office.files.write('holiday.png', new Uint8Array(1))
  const user = mobile ? userByMobile(office, mobile) : undefined
  const session: Fields = user ? signIn(office, user) : {}

  /** When to log in again. Sessions expire when tests move the clock. */
  let renewal = office.seconds() + month
  function renew() {
    if (!user || office.seconds() < renewal) return
    Object.assign(session, signIn(office, user))
    renewal = office.seconds() + month
  }

  const signed = (fields: Fields) => {
    renew()
    const all = Object.entries({ ...session, timestamp: Date.now(), terminalType: 'app', version: '1.0.0', ...fields })
    const texts = Object.fromEntries(
      all.filter(([, value]) => value !== undefined).map(([name, value]) => [name, String(value)]),
    )
    return new URLSearchParams({ ...texts, signToken: signToken(texts) })
  }
  /** Empty if the answer got lost. */
  const read = async (response: Response | Promise<Response>): Promise<ServerReply<Data>> => {
    const text = await (await response).text()
    return text && JSON.parse(text)
  }

  return {
    office,
    /** The user who is logged in. */
    user: user!,
    session,
    get: (endpoint: string, fields: Fields = {}) =>
      read(server.request(`/index.php?s=/newapi/${endpoint}&${signed(fields)}`)),
    post: (endpoint: string, fields: Fields = {}, base = 'newapi') =>
      read(server.request(`/index.php?s=/${base}/${endpoint}`, { method: 'POST', body: signed(fields) })),
    /** A request of any other kind. */
    request: server.request,
  }
}
