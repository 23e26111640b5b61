import { endpoints, forUser, ok, refuse, withLists, type UserCall } from '../endpoints.ts'
import { accountFor, hiddenFrom, hideFrom, type RobotAccount } from './accounts.ts'
import { forAccount } from './cart.ts'
import { found, knownIds } from './finds.ts'
import { isPaid } from './subscriptions.ts'
import { friendsOf, post, type Person } from './wechat.ts'

/** The account with which the robot posts for the caller, or the text of a refusal. */
export function sender(call: UserCall): RobotAccount | string {
  const { office, user } = call
  if (!isPaid(office, user)) return '请先开通或续费发单机器人'
  const account = accountFor(call)
  if (!account) return '请先登录微信'
  return account.state === 'online' ? account : '当前微信为离线状态，请先上线微信'
}

const mostPictures = 9

/** The addresses of the pictures in a post. `undefined` if there are too many, or if the list can't be read. */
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
  /** Uploads a picture to the robot's service before a post to Moments. This server returns the same address. */
  'billing_robot/uploadPictures': forUser(({ fields: { img = '' } }) =>
    /^https?:\/\//.test(img) ? ok({ url: img, thumb: img }) : refuse('图片地址有误'),
  ),

  'billing_robot/sendMuchImgCircleFriends': forUser((call) => {
    const account = sender(call)
    if (typeof account === 'string') return refuse(account)
    const { content: text = '', image, keysLink: link = '' } = call.fields
    const pictures = picturesIn(image)
    if (!pictures || !(text || pictures.length)) return refuse('没有可发布的内容')
    post(call.office, account, { text, pictures, link, hiddenFrom: hiddenFrom(call.office, account) })
    return ok('', '发布成功')
  }),

  /** Blocked friends come first, so that the user doesn't have to look for them in the whole list. */
  'billing_robot/getWxUsersList': forAccount(({ office, fields }, account) => {
    const blocked = hiddenFrom(office, account) ?? []
    const isBlocked = ({ id }: Person) => blocked.includes(id)
    const friends = friendsOf(account).toSorted((one, other) => Number(isBlocked(other)) - Number(isBlocked(one)))
    return found(friends, fields, (friend) => ({
      id: friend.id,
      wx_id: account.wxId,
      is_blocked: isBlocked(friend) ? 1 : 0,
      wx_nickname: friend.name,
      wx_avatar: friend.avatar,
    }))
  }),

  'billing_robot/setSaveVisible': withLists(
    ['groups'],
    forAccount(({ office, fields }, account) => {
      hideFrom(office, account, knownIds(friendsOf(account), fields.groups))
      return ok('', '设置成功')
    }),
  ),
})
