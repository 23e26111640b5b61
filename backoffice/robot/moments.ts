import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { accountFor, type RobotAccount } from './accounts.ts'
import { subscriptions } from './subscriptions.ts'
import { post } from './wechat.ts'

/** The account with which the robot posts for whoever calls, or why it can't. */
export function sender(call: UserCall): RobotAccount | string {
  const { office, user } = call
  if (!((subscriptions(office)[user.uid]?.end_time ?? 0) > office.seconds())) return '请先开通或续费发单机器人'
  const account = accountFor(call)
  if (!account) return '请先登录微信'
  return account.state === 'online' ? account : '当前微信为离线状态，请先上线微信'
}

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
    post(call.office, account, { text, pictures, link })
    return ok('', '发布成功')
  }),
})
