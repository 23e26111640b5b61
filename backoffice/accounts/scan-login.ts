import { ticketsFor } from '../core/tickets.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { levels } from './levels.ts'

/** A login page of the operator's web office that waits for somebody to scan its code. */
const waiting = ticketsFor<{ scannedBy: number; isGranted: boolean }>('back-office', 5)

/** Opens such a page. The text is what its code says. */
export function askForScan(office: Office, siteUrl: string) {
  const lgtoken = waiting.issue(office, { scannedBy: 0, isGranted: false })
  return { lgtoken, text: `HomeLogin${new URL(siteUrl).host},${lgtoken}` }
}

/** Who was let in by the scan, or nobody yet. */
export function scannedLogin(office: Office, lgtoken: string): number | undefined {
  const login = waiting.read(office, lgtoken)
  return login?.isGranted ? login.scannedBy : undefined
}

export const backOfficeLogin = endpoints({
  '/home/login/userscan': forUser(({ office, user, fields: { lgtoken = '' } }) => {
    const login = waiting.read(office, lgtoken)
    if (!login || login.isGranted) return refuse('二维码已失效，请刷新后重试')
    if (user.grade < levels.length - 1) return refuse('您没有后台登录权限')
    login.scannedBy = user.uid
    return ok('')
  }),

  '/home/login/useraction': forUser(({ office, user, fields: { lgtoken = '' } }) => {
    const login = waiting.read(office, lgtoken)
    if (login?.scannedBy !== user.uid || login.isGranted) return refuse('二维码已失效，请刷新后重试')
    login.isGranted = true
    return ok('', '登录成功')
  }),
})
