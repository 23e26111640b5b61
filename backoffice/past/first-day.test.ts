import { expect, it } from 'vitest'
import { register } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import type { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { goodsOf, keepWare } from '../wares/shelves.ts'
import { stands } from '../wares/wares.ts'

/** A shop's reviews, a broadcast, articles and lessons from before the first day, without the numbers that grow. */
async function past({ get }: ReturnType<typeof phoneAt>) {
  const replies = await Promise.all([
    get('o2o_merchant/evaluate', { store_id: '701' }),
    get('anchor/goodsList', { id: 19_001 }),
    get('expert/index'),
    get('business_school/index'),
  ])
  const growing = ['readtimes', 'followtimes', 'view_count', 'volume']
  return replies.map((reply) => JSON.stringify(reply, (name, value) => (growing.includes(name) ? undefined : value)))
}

function emptyShelves(office: Office) {
  for (const letter of ['Z', 'O'] as const)
    for (const { id, store, pictures } of goodsOf(office, letter)) {
      const ware = { letter, id, storeId: store.id, pictures, filledIn: {}, isSubmitted: true, reason: '', time: 0 }
      if (['606', '701'].includes(store.id)) keepWare(office, { ...ware, stand: stands.off })
    }
}

it.each<[string, (office: Office) => unknown]>([
  ['all goods have left the shelves', emptyShelves],
  ['a user has joined', (office) => register(office, {})],
  ['nine days have passed', (office) => office.advance(9 * day * 1000)],
])('doesn’t change the past when %s', async (_, change) => {
  const phone = phoneAt(undefined, '13800000004')
  const before = await past(phone)
  change(phone.office)
  expect(await past(phone)).toEqual(before)
})
