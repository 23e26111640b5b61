/*
 * Checks that the app and the back office compute the same signature for the same fields.
 */
import { expect, it } from 'vitest'
import { pelDosetAuthTokenVux } from './request'
import { signToken } from '../../backoffice/core/signature.ts'
it('agrees', () => {
  // `flat` is `nested` written out by hand: numbers and `ok` as text, the row under `rows[0][id]`,
  // `x` and `y` left out.
  const nested = { uid: 10002, token: 'Ab', timestamp: 1700000000000, Title: '中文 “引号” É', empty: '', ok: true, x: null, y: undefined, rows: [{ id: 1 }], price: 0.1, note: 'a[b' }
  const flat = { uid: '10002', token: 'Ab', timestamp: '1700000000000', Title: '中文 “引号” É', empty: '', ok: 'true', 'rows[0][id]': '1', price: '0.1', note: 'a[b' }
  expect(pelDosetAuthTokenVux(nested)).toBe(signToken(flat))
  expect(pelDosetAuthTokenVux({ ...nested, unionid: 'Wx-1' })).toBe(signToken({ ...flat, unionid: 'Wx-1' }))
})
