import { expect, it } from 'vitest'
import { userByUid } from '../accounts/users.ts'
import { phoneAt } from '../testing.ts'
import { endAllOf } from '../accounts/closing.ts'
import { lend, takeBack, changeState } from './accounts.ts'
import { nextOpening } from './hours.ts'
import { subscriptions } from './subscriptions.ts'
import { postsOf } from './wechat.ts'

const minute = 60_000

/** An entry of the queue, as lists have it. */
interface Entry {
  id: number
  list_id: number
}

/** The phone of a user with the robot, and some posts in the robot's cart. */
async function start(count: number) {
  const phone = phoneAt(undefined, '13800000002')
  const { office, user, get, post } = phone
  const wx_id = 'wx1'
  const account = lend(office, { wxId: wx_id, uid: user.uid, nickname: '', avatar: '', state: 'online' })
  subscriptions(office)[user.uid] = { end_time: office.seconds() + 7 * 24 * 3600 }
  const library = (await get('selection/index', { type: 'tb' })).data.data
  for (const { id } of library.slice(0, count)) await get('selection/addData', { id, wx_id })
  const groups = (await post('billing_robot/noticeRobotDataNew', { wx_id, optType: 'monitoringGroup', page: 1 })).data
  const list = async () => (await get('selection/getCloudlList', { wx_id, status: 'all', page: 1 })).data.data
  return {
    ...phone,
    account,
    wx_id,
    groups,
    list,
    queue: (chosen: object[]) => get('selection/addGroup', { wx_id, param: JSON.stringify(chosen) }),
    /** The states of the entries, the oldest first. */
    states: async () => (await list()).map(({ status }: { status: number }) => status).reverse(),
    sentTo: () => postsOf(office, account).map(({ group }) => group),
  }
}

it('posts the entries one after another, with the pause that the user has set', async () => {
  const { office, get, groups, wx_id, queue, states, sentTo, list } = await start(4)
  const [first, second] = groups
  expect(await queue([])).toMatchObject({ code: 0 })
  expect(await queue([{ wx_group_id: 'of somebody else' }])).toMatchObject({ code: 0 })
  expect(await queue(groups.slice(0, 6))).toMatchObject({ code: 0, msg: '最多选择5个群' })
  expect(await get('billing_robot/setLimitTime', { value: 10 })).toMatchObject({ code: 1 })
  expect(await queue([first, second])).toMatchObject({ code: 1 })
  expect(await states()).toEqual([2, 1, 1, 1])
  expect(sentTo()).toEqual([first.wx_group_id, second.wx_group_id])

  const [last] = await list()
  expect(await get('selection/cancelSend', { id: last.id })).toMatchObject({ code: 1 })
  expect(await get('selection/cancelSend', { id: last.id })).toMatchObject({ code: 0 })
  office.advance(11 * minute)
  expect(await states()).toEqual([2, 2, 1])
  office.advance(60 * minute)
  expect(await states()).toEqual([2, 2, 2])
  const times = (await list()).map(({ sending_time }: { sending_time: number }) => sending_time)
  expect([times[0] - times[1], times[1] - times[2]]).toEqual([600, 600])
  expect(await get('selection/cart', { status: 0, wx_id })).toMatchObject({ data: 0 })
})

it('continues the list after the last entry that was read, even if entries were cancelled meanwhile', async () => {
  const { get, groups, wx_id, queue } = await start(5)
  await queue(groups.slice(0, 1))
  const read = async (status: number | 'all', after?: Entry): Promise<Entry[] | undefined> => {
    const page = after ? { page: 2, list_id: after.list_id } : { page: 1 }
    const { data } = await get('selection/getCloudlList', { wx_id, status, ...page })
    return data.data?.map(({ id, list_id }: Entry) => ({ id, list_id }))
  }
  const [last, fourth, third, second, first] = (await read('all'))!
  // In the list of waiting entries, the next one to be sent comes first.
  const ahead = (await read(1))!
  expect(ahead.map(({ id }) => id)).toEqual([second, third, fourth, last].map(({ id }) => id))

  expect(await get('selection/cancelSend', { id: fourth.id })).toMatchObject({ code: 1 })
  expect(await read('all', fourth)).toEqual([third, second, first])
  expect(await read('all', first)).toBeUndefined()
  expect(await read(1, ahead[2])).toEqual([ahead[3]])
})

it('waits for an offline account, and fails if the account has logged the robot out', async () => {
  const { office, get, account, groups, wx_id, queue, states, sentTo, list } = await start(2)
  changeState(office, account, 'offline')
  await queue(groups.slice(0, 2))
  office.advance(60 * minute)
  expect(await states()).toEqual([1, 1])
  changeState(office, account, 'online')
  await get('selection/editStatus', { wx_id })
  expect(await states()).toEqual([2, 1])

  changeState(office, account, 'dropped')
  office.advance(60 * minute)
  expect(await states()).toEqual([2, 3])
  expect(sentTo()).toHaveLength(2)

  const [{ id }] = await list()
  const again = (group: { wx_group_id: string }) =>
    get('selection/Retransmission', { id, wx_id, wx_group_id: group.wx_group_id })
  expect(await again(groups[0])).toMatchObject({ code: 0 })
  changeState(office, account, 'online')
  expect(await again(groups[0])).toMatchObject({ code: 1 })
  expect(await again(groups[0])).toMatchObject({ code: 0 })
  expect((await list())[0]).toMatchObject({ status: 3, group: [{ is_select: 1 }, { is_select: 2 }] })
  await again(groups[1])
  expect(await states()).toEqual([2, 2])
})

it.each([
  ['the WeChat account leaves the robot', takeBack],
  ['the user closes their own account', (office, { uid }) => endAllOf(office, userByUid(office, uid)!)],
] satisfies [string, typeof takeBack][])('stops posting and deletes the settings when %s', async (_what, end) => {
  const { office, get, post, account, groups, wx_id, queue, list, sentTo } = await start(4)
  const friends = (await get('billing_robot/getWxUsersList', { wx_id })).data
  await post('billing_robot/setSaveVisible', { wx_id, groups: JSON.stringify(friends.slice(0, 1)) })
  await queue(groups.slice(0, 1))
  const before = sentTo()
  end(office, account)
  lend(office, { ...account })
  await get('selection/editStatus', { wx_id })
  office.advance(60 * minute)
  expect(sentTo()).toEqual(before)
  expect(await list()).toEqual([])
  expect((await get('billing_robot/getWxUsersList', { wx_id })).data[0].is_blocked).toBe(0)
})

it('posts waiting entries a minute after the login, so that the user can cancel them', async () => {
  const { office, account, groups, queue, sentTo } = await start(2)
  changeState(office, account, 'offline')
  await queue(groups.slice(0, 1))
  office.advance(59_000)
  changeState(office, account, 'online')
  office.advance(30_000)
  expect(sentTo()).toEqual([])
  office.advance(minute)
  expect(sentTo()).toHaveLength(1)
})

it('posts at once, but only for the user whose account it is', async () => {
  const { office, get, groups, wx_id, sentTo } = await start(0)
  const send = (fields: object, by = get) =>
    by('billing_robot/sendMuchGroup', { wx_id, toGroup: JSON.stringify([groups[0].wx_group_id]), ...fields })
  expect(await send({})).toMatchObject({ code: 0 })
  expect(await send({ contentText: '好物' }, phoneAt(office, '13800000003').get)).toMatchObject({ code: 0 })
  expect(await send({ contentText: '好物' })).toMatchObject({ code: 1 })
  expect(sentTo()).toEqual([groups[0].wx_group_id])
})

const at = (date: number, hours: number, minutes = 0) => new Date(2027, 2, date, hours, minutes).getTime() / 1000

it.each([
  [{}, at(3, 4), at(3, 4)],
  [{ startsend_time: '08:30' }, at(3, 4), at(3, 8, 30)],
  [{ startsend_time: '08:30', endsend_time: '22:00' }, at(3, 12), at(3, 12)],
  [{ startsend_time: '08:30', endsend_time: '22:00' }, at(3, 22), at(4, 8, 30)],
  [{ startsend_time: '23:59', endsend_time: '24:00' }, at(3, 23, 59), at(3, 23, 59)],
  [{ startsend_time: '23:00', endsend_time: '24:30' }, at(4, 0, 20), at(4, 0, 20)],
  [{ startsend_time: '24:10', endsend_time: '24:30' }, at(3, 0, 30), at(4, 0, 10)],
  [{ startsend_time: '24:00' }, at(3, 12), at(3, 12)],
  [{ endsend_time: '06:00' }, at(3, 7), at(4, 0)],
])('finds the next time at which it may post with the hours %j', (hours, moment, next) => {
  expect(nextOpening(hours, moment)).toBe(next)
})

it('refuses wrong hours, and a beginning after the end', async () => {
  const { get } = await start(0)
  const set = async (type: string, value: string | number) =>
    (await get('billing_robot/setLimitTime', { type, value })).msg
  expect(await set('endsend_time', '09:30')).toBe('设置成功')
  expect(await set('startsend_time', '09:30')).toBe('开始时间只能小于结束时间')
  expect(await set('startsend_time', '9:00')).toBe('时间有误')
  expect(await set('end_time', '09:00')).toBe('时间有误')
  expect(await set('', 0)).toContain('请输入')
  expect((await get('billing_robot/uesr')).data).toMatchObject({ limit_time: 5, endsend_time: '09:30' })
})
