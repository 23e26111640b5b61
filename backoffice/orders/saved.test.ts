import { expect, it } from 'vitest'
import { userByMobile } from '../accounts/users.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { goodsOn } from '../goods/catalogue.ts'
import { saveFavorite } from '../goods/favorites.ts'

const mobile = '13800000003'
const ids = (records: { goods_id: string }[]) => records.map(({ goods_id }) => goods_id)

it('removes the chosen favourites, and only from the list that the user sees', async () => {
  const office = new Office()
  const phone = phoneAt(office, mobile)
  const [first, second, ...more] = goodsOn('jd').slice(0, 7)
  for (const { letter, id } of [first, second, ...more, goodsOn('pdd')[0]])
    saveFavorite(office, userByMobile(office, mobile)!, letter, id)

  expect((await phone.get('favorite/appType')).data).toEqual({ list: ['京东', '拼多多'], type: ['jd', 'pdd'] })
  const list = async (type: string, page = 1) => ids((await phone.get('favorite/lists', { type, page })).data)
  expect(await list('jd', 2)).toEqual([second.id, first.id])

  await phone.post('favorite/removeAll', { type: 'pdd', id: `${first.id}###`, static: 0 })
  await phone.post('favorite/removeAll', { type: 'jd', id: `${second.id}###`, static: 0 })
  expect(await list('jd', 2)).toEqual([first.id])
  await phone.post('favorite/removeAll', { type: 'jd', id: `${more[0].id}###`, static: 1 })
  expect([(await list('jd')).length, (await list('pdd')).length]).toEqual([5, 1])
})

it('removes only the user’s own footprints', async () => {
  const office = new Office()
  const [phone, other] = [phoneAt(office, mobile), phoneAt(office, '13800000004')]
  const goods = goodsOn('jd').slice(0, 2)
  for (const visitor of [phone, other])
    for (const { letter, id } of goods) await visitor.get('foot_prints/insert', { type: letter, goodsId: id })

  const [last] = (await phone.get('foot_prints/lists')).data
  expect(last).toMatchObject({ goods_id: goods[1].id, day_time: expect.any(Number) })
  await phone.get('foot_prints/removeAll', { id: `${last.id}###`, static: 0 })
  expect(ids((await phone.get('foot_prints/lists')).data)).toEqual([goods[0].id])
  await phone.get('foot_prints/removeAll', { static: 1 })
  expect((await phone.get('foot_prints/lists')).data).toEqual([])
  expect((await other.get('foot_prints/lists')).data).toHaveLength(2)
})
