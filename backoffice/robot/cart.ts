import { endpoints, forUser, ok, refuse, type ServerReply, type UserCall } from '../endpoints.ts'
import { pageAfter, within } from '../core/paging.ts'
import { postFrom } from '../sharing/posts.ts'
import { accountFor, type RobotAccount } from './accounts.ts'
import { findSelected, platformOf, selectionRecord } from './library.ts'
import { entriesOf, groupRecord, inCart, pick, pickedIn, remove, waiting, type CloudEntry } from './queue.ts'
import { groupsOf } from './wechat.ts'

/** An endpoint that gets the WeChat account named in the call. The account has to belong to the caller. */
export const forAccount = (answer: (call: UserCall, account: RobotAccount) => ServerReply) =>
  forUser((call) => {
    const account = accountFor(call)
    return account ? answer(call, account) : refuse('请先登录微信')
  })

/** The entries with the `status` that a call asks for; `all` is everything that has left the cart. */
function entriesFor({ office, fields }: UserCall, account: RobotAccount, platform: string | undefined) {
  const isAsked = ({ state }: CloudEntry) =>
    fields.status === 'all' ? state !== inCart : String(state) === fields.status
  return entriesOf(office, account)
    .filter(isAsked)
    .flatMap((entry) => {
      const post = postFrom(entry.post)
      return post && (!platform || platformOf(post) === platform) ? { entry, post } : []
    })
}

export const cloudList = endpoints({
  'selection/addData': forAccount(({ office, fields }, account) => {
    const post = findSelected(office, fields.id)
    if (!post) return refuse('该素材已下架')
    if (!pickedIn(office, account, post.id)) pick(office, account, post)
    return ok('', '选取成功')
  }),

  /** With the type `check` nothing is removed: the reply tells whether the post lies in the cart. */
  'selection/delCloud': forAccount(({ office, fields }, account) => {
    const entry = pickedIn(office, account, Number(fields.fid))
    if (fields.type === 'check') return entry ? ok('') : refuse('未选取')
    if (entry) remove(office, entry)
    return ok('', '已取消选取')
  }),

  'selection/cart': forAccount((call, account) => ok(entriesFor(call, account, call.fields.shop_type).length)),

  'selection/getCloudlList': forAccount((call, account) => {
    const { fields } = call
    const groups = new Map(groupsOf(account).map((group) => [group.id, groupRecord(group)]))
    // The latest entries come first. Among those that wait, the next to be sent comes first.
    const direction = fields.status === String(waiting) ? -1 : 1
    const list = entriesFor(call, account, fields.type)
      .map((one) => ({ ...one, list_id: one.entry.id * direction }))
      .sort((one, other) => other.list_id - one.list_id)
    const page = pageAfter(list, fields, 5, ({ entry, post, list_id }) => ({
      ...selectionRecord(call, post),
      id: entry.id,
      list_id,
      fid: post.id,
      status: entry.state,
      sending_time: entry.time,
      group: entry.groups.map(({ id, state }) => ({ ...groups.get(id), is_select: state })),
    }))
    return within(page)
  }),
})
