import { endpoints, ok, refuse, type ServerReply, type UserCall, withLists } from '../endpoints.ts'
import { factsIn } from '../fields.ts'
import { own } from '../own.ts'
import type { Forwarding, RobotAccount } from './accounts.ts'
import { forAccount } from './cart.ts'
import { found, known } from './finds.ts'
import './forwarding.ts'
import { sender } from './moments.ts'
import { groupRecord } from './queue.ts'
import { groupsOf, membersOf } from './wechat.ts'

type Answer = (call: UserCall, account: RobotAccount) => ServerReply

const mostChosen = 5

/** Switches something that the robot passes on. It takes a subscription and an account that is online, but not to end it. */
function set(call: UserCall, account: RobotAccount, kind: 'smart' | 'custom', what: Omit<Forwarding, 'since'>) {
  if (what.to.length > mostChosen) return refuse(`最多选择${mostChosen}个群`)
  if ((what.from?.length ?? 0) > mostChosen) return refuse(`最多选择${mostChosen}个人`)
  if (call.fields.isopen === '1') {
    const able = sender(call)
    if (typeof able === 'string') return refuse(able)
    account.forwards = { ...account.forwards, [kind]: { ...what, since: call.office.seconds() } }
  } else delete account.forwards?.[kind]
  return ok('', '设置成功')
}

/** The group that somebody wants to hear. */
const sourceIn = ({ fields }: UserCall, account: RobotAccount) => {
  const { wx_group_id } = factsIn(fields.group_in)
  return groupsOf(account).find(({ id }) => id === wx_group_id)
}

/** What can be done with the groups of an account, by what a call asks for. */
const deeds: Record<string, Answer> = {
  monitoringGroup: ({ fields }, account) => found(groupsOf(account), fields, groupRecord),

  monitoringGroupMembers(call, account) {
    const group = sourceIn(call, account)
    if (!group) return refuse('未找到该微信群')
    return found(membersOf(group), call.fields, ({ id, name, avatar }) => ({ id, nickname: name, avatar }))
  },

  /** Another group to hear. Nothing is passed on from it before people are chosen there. */
  monitoringGroupSetting(call, account) {
    if (!sourceIn(call, account)) return refuse('未找到该微信群')
    delete account.forwards?.custom
    return ok('', '设置成功')
  },

  saveSetting(call, account) {
    const group = sourceIn(call, account)
    const from = group ? known(membersOf(group), call.fields.group_user) : []
    const to = known(groupsOf(account), call.fields.group_to)
    return from.length && to.length ? set(call, account, 'custom', { from, to }) : refuse('请先选择指定人和指定群')
  },
}

export const groupSettings = endpoints({
  'billing_robot/noticeRobotDataNew': withLists(
    ['group_user', 'group_to'],
    forAccount((call, account) => own(deeds, call.fields.optType)?.(call, account) ?? refuse('暂无数据')),
  ),

  'billing_robot/noticeWxGroupSetNew': withLists(
    ['group_list'],
    forAccount((call, account) =>
      set(call, account, 'smart', { to: known(groupsOf(account), call.fields.group_list) }),
    ),
  ),
})
