import { expect, it } from 'vitest'
import type { MallOrderRecord } from '@/mall'
import { voucherPicture, voucherState } from './voucher'

it.each([
  [1, 0, '待使用'],
  [1, 2, '已使用'],
  [0, 0, '已过期'],
  [0, 2, '已使用'],
])('shows a voucher with isend %i and verify_num %i as %s', (isend, verify_num, state) => {
  expect(voucherState({ isend, verify_num } as MallOrderRecord)).toBe(state)
})

it('puts the site, the buyer and the digits into the code', () => {
  expect(voucherPicture('https://a.example/', '15', '8812')).toBe(
    'https://a.example/index.php?s=/index/common/createQrcode&url=o2oa.example,15,8812',
  )
})
