import { accountOf, lend, robotKey, subscriptions, userByMobile } from '../../backoffice/index.ts'
import { actAsOwner } from '../../backoffice/partners/wechat.ts'
import { expect } from './app'
import type { Phone } from './phone'

/** Gives the user of this phone a subscription for the posting robot, and a WeChat account that is online there. */
export async function haveRobot({ document, office }: Phone, mobile: string) {
  const user = userByMobile(office, mobile)!
  subscriptions(office)[user.uid] = { ...subscriptions(office)[user.uid], end_time: office.seconds() + 7 * 86_400 }
  const { username: nickname, avatar, uid } = user
  const { wxId } =
    accountOf(office, user) ?? lend(office, { wxId: `wx-${uid}`, uid, nickname, avatar, state: 'online' })
  const kept = {
    'app:robotwxuser': JSON.stringify({ wx_id: wxId, avatar, nickname }),
    'app:robotappKeys': JSON.stringify(robotKey(office, user)),
    'text:__robotLoginStatus__': '1',
  }
  await document.evaluate((kept) => void Object.assign(localStorage, kept), kept)
  return accountOf(office, user)!
}

/** Connects a WeChat account: its owner scans the code on the robot's home page with another phone. */
export async function lendAccount(phone: Phone, owner: string) {
  const home = phone.frame('robot-index', 'robot-index-frame')
  await home.getByRole('button', { name: '添加微信号' }).tap()
  const code = await home.getByAltText('登录二维码').getAttribute('src')
  actAsOwner(phone.office, 'agree', owner, new URL(code!).searchParams.get('text')!)
  await expect(home.getByText('在线')).toBeVisible()
}
