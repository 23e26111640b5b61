/*
 * Checks the search for local goods and cities, the suggested search words and complaints about
 * shops, all through calls from a phone.
 */
import { expect, it } from 'vitest'
import { phoneAt } from '../testing.ts'

const titles = (data: { title: string }[]) => data.map(({ title }) => title).join()

// "咖啡" occurs in names of goods, so the rest of its trade group stays out. "美食" finds goods
// through the group.
it('finds local goods by their name, or else by the group of trades', async () => {
  const phone = phoneAt()
  const find = async (keywords: string) => (await phone.get('mall_goods_list/index', { apitype: 'o2o', keywords })).data
  expect(titles(await find('咖啡'))).not.toContain('蛋糕')
  expect(titles(await find('美食'))).toContain('火锅')
})

// Each case has the fields that ask for words and those that limit the search to the same place.
it.each([
  ['the mall', { type: '3' }, {}],
  ['a shop of the mall', { type: '3', storeId: '602' }, {}],
  ['local shops', { type: '4' }, { apitype: 'o2o' }],
  ['a local shop', { type: '4', storeId: '701' }, { apitype: 'o2o' }],
])(
  'suggests for %s only words that find something there',
  async (_, { type, storeId }: Record<string, string>, where) => {
    const phone = phoneAt()
    const { data } = await phone.get('common/getHotTags', { type, storeId })
    // Without this check an empty list would pass, as the loop would have nothing to test.
    expect(data.length).toBeGreaterThan(1)
    for (const { name } of data) {
      const found = await phone.get('mall_goods_list/index', { ...where, storeId, keywords: name })
      expect(found.data, name).not.toEqual([])
    }
  },
)

it('finds cities by a part of their name', async () => {
  const phone = phoneAt()
  const search = (text: string) => phone.get('city_list/search', { text })
  expect((await search('杭州市')).data).toEqual([{ district_name: '杭州', initial: 'H' }])
  expect((await search('州')).data.length).toBeGreaterThan(5)
  // "市" and the blank leave nothing to search for once trimmed, and "月球" is part of no city's
  // name.
  for (const text of ['市', ' ', '月球']) expect(await search(text)).toMatchObject({ code: 0 })
})

it('takes one complaint from each user about a local shop', async () => {
  const phone = phoneAt(undefined, '13800000003')
  // The defaults make a valid complaint, so each call below changes just what it tests. The
  // refused ones do not use up the user's one complaint about shop 701, and shop 702 counts
  // separately.
  const complain = (fields: object) =>
    phone.post('o2o_merchant/inform', { store_id: 701, type: '3|1', intro: '等了一个小时也没有上菜', ...fields })
  expect(await complain({ intro: '太慢了' })).toMatchObject({ code: 0, msg: '请输入10个字以上的评论' })
  expect(await complain({ type: '' })).toMatchObject({ code: 0, msg: '请选择举报类型' })
  expect(await complain({ store_id: 601 })).toMatchObject({ code: 0 })
  expect(await complain({})).toMatchObject({ code: 1 })
  expect(await complain({ type: '2' })).toMatchObject({ code: 0, msg: '您已举报过商家' })
  expect(await complain({ store_id: 702 })).toMatchObject({ code: 1 })
})
