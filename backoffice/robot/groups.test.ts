/*
 * Tests forwarding and Moments through the same calls that the app makes. `start` gives each test
 * a phone with an online account and a subscription. The tests then change settings, let time pass
 * with `office.advance`, and look at what has arrived in `posts`.
 */
import { expect, it } from 'vitest'
import { phoneAt } from '../testing.ts'
import { lend, changeState } from './accounts.ts'
import { subscriptions } from './subscriptions.ts'
import { postsOf } from './wechat.ts'

/**
 * Milliseconds, as `office.advance` takes them. The office's `seconds()` and `end_time` need a
 * division by 1000.
 */
const day = 24 * 60 * 60_000

async function start() {
  const phone = phoneAt(undefined, '13800000002')
  const { office, user, post } = phone
  const account = lend(office, { wxId: 'wx1', uid: user.uid, nickname: '', avatar: '', state: 'online' })
  // Written directly, without a payment. 30 days outlast the longest test, which advances 20, so
  // the subscription doesn't run out by accident.
  subscriptions(office)[user.uid] = { end_time: office.seconds() + (30 * day) / 1000 }
  const ask = (optType: string, fields: object = {}) =>
    post('billing_robot/noticeRobotDataNew', { wx_id: 'wx1', optType, ...fields })
  const groups = (await ask('monitoringGroup')).data
  return {
    ...phone,
    account,
    ask,
    groups,
    setSmart: (isopen: number, chosen: object[]) =>
      post('billing_robot/noticeWxGroupSetNew', { wx_id: 'wx1', isopen, group_list: JSON.stringify(chosen) }),
    posts: () => postsOf(office, account),
  }
}

it('forwards posts of the official group while this is switched on and the account is online', async () => {
  const { office, user, account, groups, setSmart, posts } = await start()
  // Six groups are one too many. The next call has an id that the account doesn't own: it is
  // dropped silently, and the two others are accepted.
  expect(await setSmart(1, groups.slice(0, 6))).toMatchObject({ code: 0, msg: '最多选择5个群' })
  expect(await setSmart(1, [groups[0], groups[2], { id: 'of somebody else' }])).toMatchObject({ code: 1 })
  // Forwarding starts from the moment it is switched on, so earlier posts of the official group
  // must not appear.
  expect(posts()).toEqual([])
  office.advance(2 * day)
  const count = posts().length
  // Sets compare which groups were reached, regardless of the number of posts.
  expect(new Set(posts().map(({ group }) => group))).toEqual(new Set([groups[0].id, groups[2].id]))
  expect(posts()[0]).toMatchObject({ text: expect.stringMatching(/./), link: expect.stringMatching(/./) })

  // Posts from the time when the account was away aren't forwarded later.
  changeState(office, account, 'away')
  office.advance(2 * day)
  changeState(office, account, 'online')
  // Everything due is handled before the count is compared, so a missed post that was forwarded
  // late would show up here.
  office.catchUp()
  expect(posts()).toHaveLength(count)
  office.advance(2 * day)
  expect(posts().length).toBeGreaterThan(count)

  const all = posts().length
  expect(await setSmart(0, groups.slice(0, 1))).toMatchObject({ code: 1 })
  office.advance(2 * day)
  expect(posts()).toHaveLength(all)

  // A subscription that ends at the present second no longer counts, so switching on is refused
  // although the account is online.
  subscriptions(office)[user.uid].end_time = office.seconds()
  expect(await setSmart(1, groups.slice(0, 1))).toMatchObject({ code: 0 })
})

it('forwards posts of chosen members of a group until another group is chosen', async () => {
  const { office, groups, get, ask, posts } = await start()
  const [source, target, other] = groups
  const inGroup = ({ id, wx_group_id }: typeof source) => ({ group_in: JSON.stringify({ id, wx_group_id }) })
  const members = (await ask('monitoringGroupMembers', inGroup(source))).data
  // Other members may have the same name, so the search is expected to contain this one, not to
  // find it alone. `total` equals the length as long as the matches fit on one page.
  const { nickname } = members.at(-1)
  const alike = (await ask('monitoringGroupMembers', { ...inGroup(source), search: nickname })).data
  expect(alike).toContainEqual(expect.objectContaining({ nickname, total: alike.length }))

  const save = (people: object[], to: object[]) => {
    const chosen = { group_user: JSON.stringify(people), group_to: JSON.stringify(to) }
    return ask('saveSetting', { ...inGroup(source), ...chosen, isopen: 1 })
  }
  const strangers = (await ask('monitoringGroupMembers', inGroup(other))).data
  // These people belong to another group than the source. None of them remains after the check, so
  // nothing is saved.
  expect(await save(strangers.slice(0, 2), [target])).toMatchObject({ code: 0 })
  expect(await save(members.slice(0, 3), [target])).toMatchObject({ code: 1 })
  const two = members.slice(0, 3).map(({ id }: { id: string }) => expect.objectContaining({ id }))
  // The start page returns the choice in this form: the source group, the people, and the target
  // groups. The people come in the order of the member list.
  const custom = { one: { id: source.id }, two, three: [{ id: target.id }] }
  expect((await get('billing_robot/uesr')).data.work).toMatchObject({ custom })
  // A member says about one thing a day, so ten days leave enough room for at least one message.
  office.advance(10 * day)
  const count = posts().length
  expect(count).toBeGreaterThan(0)
  expect(posts().every(({ group }) => group === target.id)).toBe(true)

  // Choosing another source ends the former forwarding, and the count must stay as it is from here
  // on.
  expect(await ask('monitoringGroupSetting', inGroup(other))).toMatchObject({ code: 1 })
  office.advance(10 * day)
  expect(posts()).toHaveLength(count)
})

it('hides the robot’s posts to Moments from blocked friends', async () => {
  const { get, post, posts } = await start()
  const friends = (await get('billing_robot/getWxUsersList', { wx_id: 'wx1' })).data
  const block = (some: object[]) => post('billing_robot/setSaveVisible', { wx_id: 'wx1', groups: JSON.stringify(some) })
  const send = () =>
    get('billing_robot/sendMuchImgCircleFriends', { wx_id: 'wx1', content: '好物', image: '[]', keysLink: '' })
  // The two friends aren't neighbours, so the check below can tell that blocked friends move to
  // the top, followed by the first of the others.
  expect(await block([friends[1], friends[4]])).toMatchObject({ code: 1 })
  await send()
  const ids = (await get('billing_robot/getWxUsersList', { wx_id: 'wx1' })).data.map(({ id }: { id: string }) => id)
  expect(ids.slice(0, 3)).toEqual([friends[1].id, friends[4].id, friends[0].id])
  await block([])
  await send()
  // Each post keeps the list that was valid when it was sent. The empty list lifts the block for
  // the second post without changing the first.
  expect(posts().map(({ hiddenFrom }) => hiddenFrom)).toEqual([[friends[1].id, friends[4].id], []])
})
