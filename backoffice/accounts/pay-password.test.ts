import { expect, it } from 'vitest'
import { md5 } from '../core/signature.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { takePayProof } from './pay-password.ts'
import { payPassword } from './people.ts'
import { userByUid } from './users.ts'

it('has a new password tried at once by whoever has forgotten the old one', async () => {
  const { office, user, get, post } = phoneAt(new Office(), '13800000004')
  const digits = (payPassword: string) => post('user/payValidation', { payPassword: md5(payPassword) })
  for (let guess = 0; guess < 5; guess++) await digits('000000')
  expect((await digits(payPassword)).msg).toContain('15分钟')
  await get('mobile_verify_code/index', { mobile: user.mobile })
  await post('user/payPassword', { payPassword: '654321', code: office.sms[0].code })
  expect(await digits('654321')).toMatchObject({ code: 1 })
})

it('gives a proof that its owner can use once, and soon', async () => {
  const phone = phoneAt(new Office(), '13800000004')
  const { office, user } = phone
  const prove = async (digits: string) => (await phone.post('user/payValidation', { payPassword: md5(digits) })).data
  expect(await prove('000000')).toBe('')

  const { verifyToken } = await prove(payPassword)
  expect(takePayProof(office, userByUid(office, 10002)!, verifyToken)).toBe(false)
  expect(takePayProof(office, user, verifyToken)).toBe(true)
  expect(takePayProof(office, user, verifyToken)).toBe(false)

  const late = await prove(payPassword)
  office.advance(6 * 60_000)
  expect(takePayProof(office, user, late.verifyToken)).toBe(false)
})
