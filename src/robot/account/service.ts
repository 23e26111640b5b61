import { engine, storage, textStore } from '@/engine/page'
import { askQuietly, callRobot, serverSeconds, stored, uid, type RobotReply, type Value } from '@/core'
import { account, switches, type RobotSubscription, type RobotWxAccount } from '../records'

/** A WeChat account, with the field names of the robot's service. */
export interface ServiceAccount {
  wx_id: string
  wxAvatar: string
  wxNIckName: string
  /** 1: online, 2: offline, 3: unusable. */
  weapp_robot_status?: Value
}

/** Either a QR code to scan, or the account, if it is already logged in. */
type LoginAnswer = Partial<ServiceAccount> & { qrcode?: string }

const caller = () => ({ app_key: stored('robotappKeys'), app_uid: uid() })

export const askForCode = () =>
  // The service expects this content type, although the body is a form as in the other calls.
  callRobot<LoginAnswer>('login', caller(), { 'content-type': 'application/json;charset=UTF-8' })

/** Asks whether the QR code has been scanned. The service credits the robot's sales to the ids that are sent along. */
export function askForLogin(user: Partial<RobotSubscription> = {}) {
  const { jd_pid = '', pdd_pid = '', invtecode = '', relation_id = '', tb_pid = '' } = user
  const timestamp = String(serverSeconds())
  return callRobot<LoginAnswer>('onlineStatus', {
    ...caller(),
    timestamp,
    jd_pid,
    pdd_pid,
    invtecode,
    relation_id,
    tb_pid,
  })
}

/**
 * Changes the login of the account. 1: removes the account from the robot, 2: logs it out, 3: logs it in again. The
 * caller gets the answer even if its page was closed, and can store the change.
 */
export const changeLogin = (status: '1' | '2' | '3'): Promise<RobotReply | undefined> =>
  engine.finish(
    callRobot('loginOut', { appKey: stored('robotappKeys'), app_uid: uid(), wx_id: account()?.wx_id ?? '', status }),
  )

export const accountIn = (reply?: RobotReply<LoginAnswer>): ServiceAccount | undefined =>
  reply?.data?.wx_id && Number(reply.data.weapp_robot_status) !== 3 ? (reply.data as ServiceAccount) : undefined

export function keepAccount(record: ServiceAccount): RobotWxAccount {
  // The stored settings belong to another account.
  if (account()?.wx_id !== record.wx_id) forgetAccount()
  const kept = { ...record, avatar: record.wxAvatar, nickname: record.wxNIckName }
  storage.set('robotwxuser', kept)
  return kept
}

/** The account is online again: the server sends the posts that have waited for it. */
export const resumePosts = () => void askQuietly('selection/editStatus', { wx_id: account()?.wx_id })

/** Forgets the account and its settings, but not the friends who are hidden from its Moments posts. */
export function forgetAccount() {
  storage.remove('robotwxuser')
  for (const key of [...switches, '__robotIntellBilling__', '__robotManualBilling__', '__robotGreet__'])
    textStore.remove(key)
}
