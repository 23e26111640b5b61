import { accountOf, lend, robotKey, subscriptions, userByMobile } from '../../backoffice/index.ts'
import type { Phone } from './phone'

/** The user of this phone has paid for the posting robot, and it holds their WeChat account online. */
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
