import { endpoints, refuse, type ServerReply, type UserCall } from '../endpoints.ts'
import { page } from '../goods/paging.ts'
import { own } from '../own.ts'
import type { RobotAccount } from './accounts.ts'
import { forAccount } from './cart.ts'
import { groupRecord } from './queue.ts'
import { groupsOf } from './wechat.ts'

/** What the robot finds in a WeChat account, by what a call asks for. */
const finds: Record<string, (call: UserCall, account: RobotAccount) => ServerReply> = {
  /** Groups to which it can post. */
  monitoringGroup({ fields }, account) {
    const groups = groupsOf(account)
    return page(groups, fields, 15, (group) => ({ ...groupRecord(group), total: groups.length }))
  },
}

export const robotFinds = endpoints({
  'billing_robot/noticeRobotDataNew': forAccount(
    (call, account) => own(finds, call.fields.optType)?.(call, account) ?? refuse('暂无数据'),
  ),
})
