/*
 * Plays the wheel, the money tree and the red packet through the phone's endpoints and compares
 * what they report with what the books hold. Each test starts a new office at the same fixed
 * moment, so there is a packet to open. The tree and the packet report yuan while the books keep
 * cents, hence the factor of 100 and the rounding.
 */
import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { balance, points } from '../trade/books.ts'
import { prizes } from './wheel.ts'

const day = 24 * 60 * 60_000
/**
 * Months count from 0, so 5 is June.
 */
const noon = new Date(2026, 5, 10, 12, 30).getTime()

/** An office at half past twelve, when there is a new red packet. */
function officeAtNoon() {
  const office = new Office()
  office.advance(noon - Date.now())
  return office
}

it('pays the prize at which the wheel stops, and limits the turns of a day', async () => {
  const phone = phoneAt(officeAtNoon(), '13800000004')
  const { office, user } = phone
  const purses = () => ({ money: balance(office, user), points: points(office, user) })
  const before = purses()
  const read = async () => (await phone.get('wheel_surf/index')).data

  expect((await read()).chou).toBe(3)
  // Sharing a poster earns one more turn, from 3 to 4. It may change the points as well, so they
  // are read again before the draws.
  await phone.get('user_score/taskCenter', { type: 'invite' })
  before.points = points(office, user)
  expect((await read()).chou).toBe(4)

  for (let draw = 0; draw < 4; draw++) {
    const { data: index } = await phone.get('wheel_surf/prizeadd')
    const { purse, amount, name } = prizes[index]
    // `prizes` gives amounts in the unit of their purse, cents or points, so they add up without
    // conversion.
    before[purse as 'money' | 'points'] += amount
    expect(purses()).toEqual(before)
    expect((await read()).awards[0]).toMatchObject({ prize: name })
  }
  expect(await phone.get('wheel_surf/prizeadd')).toMatchObject({ code: 0, msg: '次数用完' })
  expect(purses()).toEqual(before)
  office.advance(day)
  // The turn earned by sharing counted only for the day before.
  expect((await read()).chou).toBe(3)
})

it('adds the money from the tree to the balance', async () => {
  const phone = phoneAt(officeAtNoon(), '13800000004')
  const { office, user } = phone
  const before = balance(office, user)
  const { surplus, yonghu } = (await phone.get('money_tree/index')).data
  // The user hasn't shaken the tree yet, so these entries belong to others.
  expect(yonghu.length).toBeGreaterThan(3)

  let won = 0
  for (let shake = 0; shake < surplus; shake++) won += (await phone.get('money_tree/winning')).data.money
  expect((await phone.get('money_tree/winning')).code).toBe(0)
  expect(balance(office, user) - before).toBe(Math.round(won * 100))
  expect((await phone.get('money_tree/getusermoney')).data).toBeCloseTo(won)
})

it('shares out a whole red packet, with one share for each user', async () => {
  const phone = phoneAt(officeAtNoon(), '13800000004')
  const { office, user, get } = phone
  const packets = async () => (await get('rod_red_packet/index')).data.title
  const [{ activity_title: activity, num }] = await packets()
  const inquire = async (named = activity) => (await get('rod_red_packet/inquire', { activity: named })).data.status
  const open = async (page = 1) => (await get('rod_red_packet/openred', { activity, page })).data

  expect(await inquire()).toBe('3')
  const before = balance(office, user)
  const { dan } = await open()
  expect(balance(office, user) - before).toBe(Math.round(dan.money * 100))
  // Opening the packet again returns the share already drawn instead of a second one.
  expect((await open()).dan).toEqual(dan)
  expect((await get('rod_red_packet/qualification')).data).toEqual([1, 0])
  expect(await inquire()).toBe('2')

  // Nearly two days leave simulated members time to grab the remaining shares.
  office.advance(2 * day - 60_000)
  const old = (await packets()).find((packet: { activity_title: string }) => packet.activity_title === activity)
  expect(old.total).toBe(num)
  const { all } = await open()
  // Shares come in pages, and a second page may lack `all`.
  const shares = [...all, ...((await open(2)).all ?? [])].map(({ money }) => Math.round(money * 100))
  expect(shares).toHaveLength(num)
  expect(Math.min(...shares)).toBeGreaterThan(0)
  expect(shares.reduce((sum, share) => sum + share, 0)).toBe(all[0].prize * 100)
})
