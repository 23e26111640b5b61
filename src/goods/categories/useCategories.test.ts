import { expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useCategories } from './useCategories'

const groups = [{ name: '数码', child: [{ id: 1, name: '耳机', app_icon: '' }] }]

it.each<[string, unknown, object | undefined]>([
  ['groups', groups, undefined],
  ['no groups', [], { nodata: true }],
  ['nothing', null, { nodata: true }],
  ['a record', { 0: groups[0] }, { nodata: true }],
  ['groups without categories', [{ name: '数码' }, null], { nodata: true }],
])('shows the categories or the reason why there are none: reply with %s', async (_what, data, fault) => {
  fakePhone()
  fakeServer({ 'goods_cate/cateAll': { code: 1, msg: '', data } })
  const categories = useCategories('tb')
  await vi.waitFor(() => expect(categories.isSettled).toBe(true))
  if (fault) expect(categories.fault).toMatchObject(fault)
  else expect(categories).toMatchObject({ list: groups, fault: undefined })
})
