/*
 * Drives the anchor application endpoints through a simulated phone, and checks both the replies
 * and what happens to `user.anchor`. An application is decided only when the office's clock moves
 * on, so each test posts papers, advances the clock by ten minutes and then reads the outcome. The
 * last test covers users who are refused before any papers are taken.
 */
import { expect, it } from 'vitest'
import { phoneAt, picture } from '../testing.ts'

const minute = 60_000

/**
 * Digits 7 to 14 of the identity number are the date of birth, here 19920315, so this applicant is
 * an adult.
 */
const papers = {
  type: 1,
  name: '苏晚晴',
  mobile: '13800000002',
  cardid: '330106199203154417',
  positive_card_img: picture,
  back_card_img: picture,
  hoid_card_img: picture,
}

it('opens a room for an applicant whose papers are right', async () => {
  const { office, user, get, post } = phoneAt(undefined, '13800000002')
  const stand = async () => (await post('anchor_apply/applyStatus')).data
  const form = async () => (await get('anchor_apply/merchants', { type: 'noChange' })).data
  expect(await get('anchor_user/index')).toMatchObject({ code: 0 })
  expect(await form()).toMatchObject({ isEdit: '1', name: user.realName, MoveContent: expect.any(String) })

  // Born in 2019. The papers are still accepted with code 1, because the age is judged in the
  // review and not when they are handed in.
  expect(await post('anchor_apply', { ...papers, cardid: '330106201903154417' })).toMatchObject({ code: 1 })
  office.advance(10 * minute)
  expect(await stand()).toMatchObject({ status: 2, remarks: expect.stringContaining('18周岁') })
  // The refused application is shown as it was sent, with its own number and not the one from the
  // account.
  expect(await form()).toMatchObject({ isEdit: '0', status: 2, cardid: '330106201903154417' })

  await post('anchor_apply', papers)
  expect(await stand()).toMatchObject({ status: 0 })
  office.advance(10 * minute)
  expect(await stand()).toMatchObject({ status: 1 })
  expect(await get('anchor_user/index')).toMatchObject({ code: 1, data: { id: Number(user.anchor!.id), anchor: '' } })
  expect((await get('user/getUserInfo')).data).toMatchObject({ anchor_type: 1, anchor_id: user.anchor!.id })
})

it('lets an anchor with a shop become its anchor, in the same room', async () => {
  const { office, user, get, post } = phoneAt(undefined, '13800000006')
  const room = { id: '8099', roomId: '80990' }
  // Set without an application, so `standOf` falls back to 1 for this user.
  user.anchor = { type: 1, ...room }
  const form = async (type: string) => (await get('anchor_apply/merchants', { type })).data
  expect([(await form('noChange')).isEdit, (await form('change')).isEdit]).toEqual(['0', '1'])

  const shop = { ...papers, type: 2, company_name: '何记茶铺', license_img: picture }
  // Type 1 is no step up from type 1, so it is refused, while type 2 passes the same check.
  expect(await post('anchor_apply', papers)).toMatchObject({ msg: '您已经是主播' })
  expect(await post('anchor_apply', shop)).toMatchObject({ code: 1 })
  office.advance(10 * minute)
  expect(user.anchor).toEqual({ type: 2, ...room })
})

it.each([
  ['a grade too low', '13800000004', 'user', '等级未达到要求'],
  ['no shop', '13800000002', 'shop', '店铺状态异常'],
])('refuses a user with %s', async (_, mobile, apitype, msg) => {
  const { get, post } = phoneAt(undefined, mobile)
  expect(await get('anchor_apply/broadcastMove', { apitype })).toMatchObject({ code: 0, msg })
  // `anchor_apply` reads `type` and not `apitype`, so both have to name the same case.
  const type = apitype === 'shop' ? 2 : 1
  expect(await post('anchor_apply', { ...papers, type, company_name: '知远贸易', license_img: picture })).toMatchObject(
    {
      msg,
    },
  )
})
