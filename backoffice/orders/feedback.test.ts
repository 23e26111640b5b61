import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt, picture } from '../testing.ts'
import { feedbacks } from './feedback.ts'

it('stores feedback until the account is closed, and accepts only uploaded pictures', async () => {
  const { office, user, post } = phoneAt(new Office(), '13800000004')
  const tell = (more: object) => post('user/feedback', { type: 2, info: '登录以后看不到我的返利记录', ...more })
  expect(await tell({ info: '看不到' })).toMatchObject({ code: 0 })
  expect(await tell({ 'image[0]': 'https://spy.example/a.png' })).toMatchObject({ code: 0 })
  expect(await tell({ 'image[0]': picture, information: '微信' })).toMatchObject({ code: 1 })
  expect(feedbacks(office)).toMatchObject([{ uid: user.uid, type: 2, contact: '微信', images: [picture] }])

  await post('user/cancel')
  expect(feedbacks(office)).toEqual([])
})
