/*
 * Settings for what the robot forwards by itself. A call passes through `forAccount`, its ids are
 * checked against the account's groups and members, and `setForwarding` stores the result in
 * `account.forwards`. The bare import of `forwarding.ts` is needed for its effect: it registers
 * the work that reads these settings as time passes. `workOf` turns them back into records for the
 * app.
 */
import { endpoints, ok, refuse, withLists, type ServerReply, type UserCall } from '../endpoints.ts'
import { factsIn } from '../fields.ts'
import { own } from '../own.ts'
import type { Forwarding, RobotAccount } from './accounts.ts'
import { forAccount } from './cart.ts'
import { found, knownIds } from './finds.ts'
import './forwarding.ts'
import { sender } from './moments.ts'
import { groupRecord } from './queue.ts'
import { groupsOf, membersOf, type Person } from './wechat.ts'

type Answer = (call: UserCall, account: RobotAccount) => ServerReply

const mostChosen = 5

/** Switches forwarding on or off. Only switching it on takes a subscription and an online account. */
function setForwarding(
  call: UserCall,
  account: RobotAccount,
  kind: 'smart' | 'custom',
  what: Omit<Forwarding, 'since'>,
) {
  // Both limits are checked before `isopen`, so a list that is too long is refused even when
  // switching off.
  if (what.to.length > mostChosen) return refuse(`最多选择${mostChosen}个群`)
  if ((what.from?.length ?? 0) > mostChosen) return refuse(`最多选择${mostChosen}个人`)
  if (call.fields.isopen === '1') {
    const able = sender(call)
    if (typeof able === 'string') return refuse(able)
    // The other kind of forwarding is kept. `since` is the present, so saving again also starts
    // afresh: earlier messages aren't forwarded.
    account.forwards = { ...account.forwards, [kind]: { ...what, since: call.office.seconds() } }
  } else delete account.forwards?.[kind]
  return ok('', '设置成功')
}

const memberRecord = ({ id, name, avatar }: Person) => ({ id, nickname: name, avatar })

/** The robot's automatic work for an account, as the records that the app sends when the user chooses it. */
export function workOf(account: RobotAccount) {
  const { smart, custom } = account.forwards ?? {}
  const groups = groupsOf(account)
  const chosen = ({ to }: Forwarding) => groups.filter(({ id }) => to.includes(id)).map(groupRecord)
  const isHeard = ({ id }: Person) => custom?.from?.includes(id)
  // The source group isn't stored. It is found again as the first group with one of the chosen
  // people as a member. If there is none, `custom` is left undefined.
  const source = custom && groups.find((group) => membersOf(group).some(isHeard))
  return {
    wx_id: account.wxId,
    smart: smart && chosen(smart),
    custom: source && {
      one: groupRecord(source),
      two: membersOf(source).filter(isHeard).map(memberRecord),
      three: chosen(custom),
    },
    greeting: account.greeting,
  }
}

/** The group whose members the robot is to listen to. */
const sourceIn = ({ fields }: UserCall, account: RobotAccount) => {
  // Of the record in `group_in` just `wx_group_id` counts, and a group that the account doesn't
  // have gives undefined.
  const { wx_group_id } = factsIn(fields.group_in)
  return groupsOf(account).find(({ id }) => id === wx_group_id)
}

/** The actions of `noticeRobotDataNew`, by `optType`. */
const actions: Record<string, Answer> = {
  monitoringGroup: ({ fields }, account) => found(groupsOf(account), fields, groupRecord),

  monitoringGroupMembers(call, account) {
    const group = sourceIn(call, account)
    if (!group) return refuse('未找到该微信群')
    return found(membersOf(group), call.fields, memberRecord)
  },

  /** Chooses another group to listen to. Nothing is forwarded until people are chosen there. */
  monitoringGroupSetting(call, account) {
    if (!sourceIn(call, account)) return refuse('未找到该微信群')
    // Posts of the official group go on being forwarded, as `smart` stays untouched.
    delete account.forwards?.custom
    return ok('', '设置成功')
  },

  saveSetting(call, account) {
    const group = sourceIn(call, account)
    // An unknown group leaves no people, so it ends in the same refusal as an empty choice. People
    // from other groups drop out as well: of three ids with one member among them, one is saved.
    const from = group ? knownIds(membersOf(group), call.fields.group_user) : []
    const to = knownIds(groupsOf(account), call.fields.group_to)
    return from.length && to.length
      ? setForwarding(call, account, 'custom', { from, to })
      : refuse('请先选择指定人和指定群')
  },
}

export const groupSettings = endpoints({
  'billing_robot/noticeRobotDataNew': withLists(
    ['group_user', 'group_to'],
    forAccount((call, account) => own(actions, call.fields.optType)?.(call, account) ?? refuse('暂无数据')),
  ),

  'billing_robot/noticeWxGroupSetNew': withLists(
    ['group_list'],
    forAccount((call, account) =>
      setForwarding(call, account, 'smart', { to: knownIds(groupsOf(account), call.fields.group_list) }),
    ),
  ),
})
