import { ticketsFor } from '../core/tickets.ts'
import { confidential, endpoints, forUser, ok, refuse } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { refusalOf } from './passwords.ts'
import type { User } from './users.ts'

const proofs = ticketsFor<{ uid: number }>('pay-password', 5)

/**
 * Whether a `verifyToken` proves that this user has just entered the pay password. The token is used up by this, so check
 * everything else first.
 */
export const takePayProof = (office: Office, user: User, verifyToken = '') =>
  proofs.read(office, verifyToken)?.uid === user.uid && Boolean(proofs.take(office, verifyToken))

export const payPasswords = endpoints({
  /** `payPassword` is the MD5 digest of the six digits. */
  'user/payValidation': confidential(
    forUser(async ({ office, user, fields: { payPassword = '' } }) => {
      if (!user.payPassword) return refuse('请先设置支付密码')
      const refusal = await refusalOf(office, user, 'payPassword', payPassword, '支付密码错误')
      return refusal ?? ok({ verifyToken: proofs.issue(office, { uid: user.uid }) })
    }),
  ),
})
