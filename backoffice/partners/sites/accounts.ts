import type { User } from '../../accounts/users.ts'
import { appSettings } from '../../core/settings.ts'
import { build, md5 } from '../../core/signature.ts'
import type { Office } from '../../office.ts'
import { signature } from '../keys.ts'

/* The operator's names and keys at the partners. The app signs links to them with these keys. */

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

/** How users get an app from the task wall: our app installs its package, our app opens the store, or the wall links to it. */
type Way = 'package' | 'store' | 'link'

/** The address of a user's task wall. Its signature keeps other users out. */
export const taskWall = (office: Office, { uid }: User, way: Way = 'package') =>
  `partners/tasks/${uid}-${markOnWall(office, uid)}-${way}`
