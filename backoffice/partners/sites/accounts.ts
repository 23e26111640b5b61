import type { User } from '../../accounts/users.ts'
import { appSettings } from '../../core/settings.ts'
import { build, md5 } from '../../core/signature.ts'
import type { Office } from '../../office.ts'
import { signature } from '../keys.ts'

/* What partners know the operator by. The app signs its links with these keys. */

const key = (partner: string) => md5(`${partner}:${build.serverAuthCode}`)

export const couponAccount = appSettings({ id: '365001', signature: key('coupons') }, 'sanliuwu')
export const foodAccount = appSettings({ id: '880012', signature: key('food') }, 'KFC')
export const taskAccount = appSettings({ name: 'xiaolu', key: key('tasks') }, 'renwuqiang')

type Account = ReturnType<typeof couponAccount>

export function signedQuery({ id, signature }: Account, uid: number | string, timestamp: number | string) {
  const text = `agentId=${id}&machineCode=${uid}&timestamp=${timestamp}&secretKey=${signature}`
  return `machineCode=${uid}&agentId=${id}&timestamp=${timestamp}&sign=${md5(text).toUpperCase()}`
}

export const isSigned = (account: Account, { machineCode = '', timestamp = '', sign }: Record<string, string>) =>
  signedQuery(account, machineCode, timestamp).endsWith(`sign=${sign}`)

export const markOnWall = (office: Office, uid: number) => signature(office, `tasks:${uid}`).slice(0, 32)

/**
 * How the apps of a wall are got: the app that shows the wall installs a package or opens a store, or the wall itself
 * leads to the store, where the app only shows it.
 */
type Way = 'package' | 'store' | 'link'

/** The wall of one user, whom nobody else can name. */
export const taskWall = (office: Office, { uid }: User, way: Way = 'package') =>
  `partners/tasks/${uid}-${markOnWall(office, uid)}-${way}`
