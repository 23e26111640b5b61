import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { goodsOn } from './catalogue.ts'

const [goods] = goodsOn('tb')

/** The pattern of links that the app replaces. */
const links = /https?:\/\/[\w=?./&-]+/g

it.each([
  ['a link of the platform', () => `快看 https://item.taobao.com/item.htm?spm=1&id=${goods.id} 很便宜`],
  [
    'a link of this server with a port',
    () => `快看 http://127.0.0.1:8080/partners/shop/tb/${goods.id}?from=10003 很便宜`,
  ],
])('converts a text with %s and removes the old link completely', async (_, text) => {
  const phone = phoneAt(new Office(), '13800000002')
  const { data } = await phone.get('chain_transfer/index', { content: encodeURIComponent(text()) })
  expect(data.goods_id).toBe(goods.id)
  expect(data.text.replace(links, data.linkurl)).toBe(`快看 ${data.linkurl} 很便宜`)
  expect(data.linkurl).toContain(`from=${phone.user.uid}`)
})

it('adds the link to a text that has only the title of the goods', async () => {
  const { get } = phoneAt(new Office(), '13800000002')
  const { data } = await get('chain_transfer/index', { content: encodeURIComponent(goods.title) })
  expect(data.text.replace(links, data.linkurl)).toBe(`${goods.title} ${data.linkurl}`)
})

it('replaces the code of another user by the caller’s own', async () => {
  const office = new Office()
  const [sharer, reader] = [phoneAt(office, '13800000001'), phoneAt(office, '13800000002')]
  const codeFor = async (phone: typeof sharer) =>
    (await phone.get('goods_details/getTaokouling', { goodsid: goods.id })).data.taokouling
  const shared = await codeFor(sharer)

  const found = await reader.get('taokouling/index', { content: encodeURIComponent(`看这个${shared}`) })
  expect(found).toMatchObject({ code: 1, data: { goodsId: goods.id, isAli: 1, shop_type: goods.letter } })

  const { data } = await reader.get('chain_transfer/index', { content: encodeURIComponent(`看这个${shared}`) })
  expect(data.text).toBe(`看这个${await codeFor(reader)}`)
  expect(data.text).not.toContain(shared)
})

it('recognises goods in texts from the clipboard, and refuses other texts', async () => {
  const phone = phoneAt()
  const read = (content: string) => phone.get('taokouling/index', { content: encodeURIComponent(content) })
  expect(await read(goods.title)).toMatchObject({ code: 1, data: { goodsId: goods.id } })
  expect(await read('今晚七点在老地方吃饭，别迟到')).toMatchObject({ code: 0 })
  expect(await read('露营折叠椅 https://item.jd.com/404.html')).toMatchObject({
    code: 1,
    data: { isAli: 0, content: '露营折叠椅', shop_type: 'J' },
  })
})
