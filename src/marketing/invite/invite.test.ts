import { expect, it } from 'vitest'
import { hiddenName } from '../names'
import { friendName, paidFor } from './campaign'

it('counts a reward only after it was granted', () => {
  const fan = { i_username: '', i_avatar: '', create_time: 0 }
  expect(
    paidFor({ ...fan, activ_prize: 3, activ_prize_type: '2', shop_prize: 10, shop_prize_type: 1, meet_prize_type: 2 }),
  ).toEqual([3, 0, 0])
})

it.each([
  ['13912345678', '139***5678', '139***678', '1****8'],
  ['12912345678', '1***8', '1***8', '1****8'],
  ['ab', 'a***b', 'a***b', 'a****b'],
  ['林', '林', '林', '林****'],
  ['', '', '', ''],
])('hides the middle of the name “%s”', (name, friend, listed, stranger) => {
  expect([friendName(name), friendName(name, 3), hiddenName(name)]).toEqual([friend, listed, stranger])
})
