import { ticketsFor } from '../core/tickets.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { levels } from './levels.ts'
import type { User } from './users.ts'

/** The web offices. Users log in there by scanning the code on the login page with the app. */
export const webOffices = {
  operator: { title: '管理后台', mark: 'HomeLogin', isFor: ({ grade }: User) => grade === levels.length - 1 },
  merchant: { title: '商家后台', mark: 'ShopadminLogin', isFor: ({ merchant }: User) => merchant?.status === 1 },
}

export type WebOffice = keyof typeof webOffices

/** The login pages that wait for a scan. */
const waiting = ticketsFor<{ of: WebOffice; scannedBy: number; isGranted: boolean }>('back-office', 5)

/** Makes a code for a login page. `text` is the content of the code. */
export function askForScan(office: Office, siteUrl: string, of: WebOffice = 'operator') {
  const lgtoken = waiting.issue(office, { of, scannedBy: 0, isGranted: false })
  return { lgtoken, text: `${webOffices[of].mark}${new URL(siteUrl).host},${lgtoken}` }
}

/** The uid of the user who has logged in by the scan; `undefined` until then. */
export function scannedLogin(office: Office, lgtoken: string): number | undefined {
  const login = waiting.read(office, lgtoken)
  return login?.isGranted ? login.scannedBy : undefined
}

const expired = '二维码已失效，请刷新后重试'

const scan = (of: WebOffice) =>
  forUser(({ office, user, fields: { lgtoken = '' } }) => {
    const login = waiting.read(office, lgtoken)
    if (login?.of !== of || login.isGranted) return refuse(expired)
    if (!webOffices[of].isFor(user)) return refuse(`您没有${of === 'merchant' ? '商家' : ''}后台登录权限`)
    login.scannedBy = user.uid
    return ok('')
  })

const enter = (of: WebOffice) =>
  forUser(({ office, user, fields: { lgtoken = '' } }) => {
    const login = waiting.read(office, lgtoken)
    if (login?.of !== of || login.scannedBy !== user.uid || login.isGranted) return refuse(expired)
    login.isGranted = true
    return ok('', '登录成功')
  })

export const backOfficeLogin = endpoints({
  '/home/login/userscan': scan('operator'),
  '/home/login/useraction': enter('operator'),
  '/shopadmin/login/userscan': scan('merchant'),
  '/shopadmin/login/useraction': enter('merchant'),
})
