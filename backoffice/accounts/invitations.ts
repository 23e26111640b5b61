import { absolute } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { levels } from './levels.ts'
import { inviterBy, officialUid, userByInviteCode, userByUid } from './users.ts'

export const invitations = endpoints({
  'user_bind/judgeCode': ({ office, siteUrl, fields: { inviteCode = '' } }) => {
    const inviter = inviterBy(office, inviteCode)
    if (inviter) return ok({ avatar: absolute(siteUrl, inviter.avatar), username: inviter.username })
    // For an unknown code the app offers the operator's code. Unknown phone numbers are refused.
    return inviteCode.length === 6 ? ok(userByUid(office, officialUid)?.inviteCode) : refuse('邀请人不存在')
  },

  /** How many changes of the code the user's level allows in all. */
  'user/getCode': forUser(({ user }) => ok(levels[user.grade].codeChanges)),

  'user/editCode': forUser(({ office, user, fields: { code = '' } }) => {
    if (!/^[a-z\d]{6}$/i.test(code)) return refuse('邀请码为6位数字和字母组合')
    if (user.codeChanges >= levels[user.grade].codeChanges) return refuse('修改次数已用完')
    const wanted = code.toUpperCase()
    const owner = userByInviteCode(office, wanted)
    // Users may take their own former codes again.
    if (owner && (owner !== user || user.inviteCode === wanted)) return refuse('邀请码已被使用')
    user.formerCodes = [...user.formerCodes.filter((former) => former !== wanted), user.inviteCode]
    user.inviteCode = wanted
    user.codeChanges++
    return ok('', '修改成功')
  }),

  /** The WeChat number of the user's inviter, or of the operator. */
  'app_mentor/index': ({ office, user }) => {
    const mentor = userByUid(office, user?.inviter || officialUid)
    return ok(mentor?.wchat || userByUid(office, officialUid)?.wchat)
  },
})
