import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { slice } from '../office.ts'
import { accountFor, type RobotAccount } from './accounts.ts'
import { forAccount } from './cart.ts'
import { found, known } from './finds.ts'
import { subscriptions } from './subscriptions.ts'
import { friendsOf, post } from './wechat.ts'

/** The account with which the robot posts for whoever calls, or why it can't. */
export function sender(call: UserCall): RobotAccount | string {
  const { office, user } = call
  if (!((subscriptions(office)[user.uid]?.end_time ?? 0) > office.seconds())) return '请先开通或续费发单机器人'
  const account = accountFor(call)
  if (!account) return '请先登录微信'
  return account.state === 'online' ? account : '当前微信为离线状态，请先上线微信'
}

/** Friends who don't see what the robot posts. They stay kept when the account leaves it for a while. */
const hidden = slice('robotHiddenFrom', () => ({}) as Record<string, string[]>)

const keyOf = ({ uid, wxId }: RobotAccount) => `${uid} ${wxId}`

const mostPictures = 9

/** The addresses of pictures that the robot has taken in. */
function picturesIn(list = ''): string[] | undefined {
  try {
    const addresses = (JSON.parse(list) as { url: unknown }[]).map(({ url }) => url)
    const isGood = addresses.length <= mostPictures && addresses.every((url) => typeof url === 'string')
    return isGood ? (addresses as string[]) : undefined
  } catch {
    return undefined
  }
}

export const moments = endpoints({
  /** WeChat shows posts with pictures of its own, which the robot makes of these first. */
  'billing_robot/uploadPictures': forUser(({ fields: { img = '' } }) =>
    /^https?:\/\//.test(img) ? ok({ url: img, thumb: img }) : refuse('图片地址有误'),
  ),

  'billing_robot/sendMuchImgCircleFriends': forUser((call) => {
    const account = sender(call)
    if (typeof account === 'string') return refuse(account)
    const { content: text = '', image, keysLink: link = '' } = call.fields
    const pictures = picturesIn(image)
    if (!pictures || !(text || pictures.length)) return refuse('没有可发布的内容')
    const hiddenFrom = hidden(call.office)[keyOf(account)]
    post(call.office, account, { text, pictures, link, hiddenFrom })
    return ok('', '发布成功')
  }),

  'billing_robot/getWxUsersList': forAccount(({ fields }, account) =>
    found(friendsOf(account), fields, ({ id, name, avatar }) => ({
      ...{ id, wx_id: account.wxId },
      ...{ wx_nickname: name, wx_avatar: avatar },
    })),
  ),

  'billing_robot/setSaveVisible': forAccount(({ office, fields }, account) => {
    hidden(office)[keyOf(account)] = known(friendsOf(account), fields.groups)
    return ok('', '设置成功')
  }),
})
