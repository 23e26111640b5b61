import { storage, textStore } from '@/engine/page'
import { askQuietly, callRobot, serverSeconds, stored, uid, type RobotReply, type Value } from '@/core'
import { account, switches, type RobotSubscription, type RobotWxAccount } from '../records'

/** A WeChat account as the robot's service tells of it. */
export interface ServiceAccount {
  wx_id: string
  wxAvatar: string
  wxNIckName: string
  /** 1 online, 2 offline, 3 of no use. */
  weapp_robot_status?: Value
}

/** Either a code for a login, or an account that is logged in already. */
type LoginAnswer = Partial<ServiceAccount> & { qrcode?: string }

const caller = () => ({ app_key: stored('robotappKeys'), app_uid: uid() })

export const askForCode = () =>
  // The service wants this call, a form like the others, to be declared so.
  callRobot<LoginAnswer>('login', caller(), { 'content-type': 'application/json;charset=UTF-8' })

/** Whether somebody has scanned the code. The service books what is sold through the robot on these ids. */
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

/** Takes the account from the robot (1), ends its login (2), or begins it again (3). */
export const changeLogin = (status: '1' | '2' | '3'): Promise<RobotReply | undefined> =>
  callRobot('loginOut', { appKey: stored('robotappKeys'), app_uid: uid(), wx_id: account()?.wx_id ?? '', status })

export const accountIn = (reply?: RobotReply<LoginAnswer>): ServiceAccount | undefined =>
  reply?.data?.wx_id && Number(reply.data.weapp_robot_status) !== 3 ? (reply.data as ServiceAccount) : undefined

export function keepAccount(record: ServiceAccount): RobotWxAccount {
  // The groups that were chosen for another one are none of its own.
  if (account()?.wx_id !== record.wx_id) forgetAccount()
  const kept = { ...record, avatar: record.wxAvatar, nickname: record.wxNIckName }
  storage.set('robotwxuser', kept)
  // What has waited for the account to come back is sent from now on.
  void askQuietly('selection/editStatus', { wx_id: record.wx_id })
  return kept
}

/** The account is gone. Which friends don't see what is posted to Moments stays known. */
export function forgetAccount() {
  storage.remove('robotwxuser')
  for (const key of [...switches, '__robotIntellBilling__', '__robotManualBilling__', '__robotGreet__'])
    textStore.remove(key)
}
