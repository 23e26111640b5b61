/*
 * Sends posts to the WeChat groups of a user's account, either at once or by way of the queue.
 * `chosen` first reduces the named groups to those the account has. Queued posts start as picks in
 * the cart, get their groups through `queue`, and can be cancelled while they wait or sent again
 * to a group where they failed.
 */
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { factListIn, listIn } from '../fields.ts'
import type { RobotAccount } from './accounts.ts'
import { forAccount } from './cart.ts'
import { sender } from './moments.ts'
import { entryFor, failed, remove, waiting } from './queue.ts'
import { outcome, plan, queue, sendTo } from './sending.ts'
import { isPaid } from './subscriptions.ts'
import { groupsOf, post } from './wechat.ts'

const mostGroups = 5

/** The ids of the account's groups that a call names, or the text of a refusal. */
function chosen(account: RobotAccount, ids: string[]): string[] | string {
  const known = groupsOf(account).map(({ id }) => id)
  // Duplicates and unknown ids go before the limit is applied: of a, a and x, with x unknown, just
  // a counts.
  const groups = [...new Set(ids)].filter((id) => known.includes(id))
  if (!groups.length) return '请选择微信群'
  return groups.length > mostGroups ? `最多选择${mostGroups}个群` : groups
}

export const groupPosts = endpoints({
  'billing_robot/sendMuchGroup': forUser((call) => {
    const account = sender(call)
    // `sender` gives either the account or the text of a refusal, so the type of the result
    // decides.
    if (typeof account === 'string') return refuse(account)
    const { toGroup, contentPic, contentText: text = '', keysLink: link = '' } = call.fields
    const groups = chosen(account, listIn(toGroup))
    if (typeof groups === 'string') return refuse(groups)
    const pictures = listIn(contentPic)
    if (!text && !link && !pictures.length) return refuse('没有可发送的内容')
    for (const group of groups) post(call.office, account, { group, text, pictures, link })
    return ok('', '发送成功')
  }),

  /** While the account is offline, its posts wait in the queue. */
  'selection/addGroup': forAccount(({ office, user, fields }, account) => {
    // Being online isn't required here, since queued posts can wait for the next login.
    if (!isPaid(office, user)) return refuse('请先开通或续费发单机器人')
    const groups = chosen(
      account,
      factListIn(fields.param).map(({ wx_group_id }) => wx_group_id),
    )
    if (typeof groups === 'string') return refuse(groups)
    return queue(office, account, groups) ? ok('', '添加成功') : refuse('请先选择商品')
  }),

  'selection/cancelSend': forUser((call) => {
    const entry = entryFor(call)
    // A missing entry gives undefined, which differs from `waiting` too, and gets the same
    // refusal.
    if (entry?.state !== waiting) return refuse('该内容已发送，无法取消')
    remove(call.office, entry)
    return ok('', '取消成功')
  }),

  'selection/Retransmission': forUser((call) => {
    const account = sender(call)
    if (typeof account === 'string') return refuse(account)
    const entry = entryFor(call)
    const group = entry?.groups.find(({ id }) => id === call.fields.wx_group_id)
    // The entry must have failed, belong to the account now in use, and have state 2 for this very
    // group.
    if (entry?.state !== failed || entry.wxId !== account.wxId || group?.state !== 2)
      return refuse('该内容无需重新发送')
    if (!sendTo(call.office, account, entry, group.id)) return refuse('发送失败')
    group.state = 1
    // `outcome` judges the whole entry, so the group's new state has to be set before.
    entry.state = outcome(entry)
    return ok('', '发送成功')
  }),

  /** The app calls this after each login of the account. The posts that have waited are sent from now on. */
  'selection/editStatus': forAccount(({ office }: UserCall, account) => {
    plan(office, account)
    return ok('')
  }),
})
