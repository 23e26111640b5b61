/*
 * Checks the list endpoints through simulated phones: paging, search and the flash sale. A helper
 * loads a list page by page until the server refuses, which lets tests look at whole lists instead
 * of single pages. Tests that depend on time or on a user's earlier actions keep one phone, and
 * with it one office, for all their requests.
 */
import { describe, expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { catalogue, goodsOn } from './catalogue.ts'
import type { GoodsRecord } from './records.ts'

type Phone = ReturnType<typeof phoneAt>
type Fields = Parameters<Phone['get']>[1]

/** Loads all pages of a list. */
async function all(phone: Phone, endpoint: string, fields: Fields): Promise<GoodsRecord[]> {
  const cards: GoodsRecord[] = []
  // The loop ends only when a page is refused. An endpoint that answered each page with code 1
  // would keep it running for ever.
  for (let page = 1; ; page++) {
    const reply = await phone.get(endpoint, { ...fields, page })
    if (reply.code !== 1) return cards
    cards.push(...reply.data)
  }
}

const ids = (cards: GoodsRecord[]) => cards.map(({ goods_id }) => goods_id)

it('gives no two goods of a platform the same id', () => {
  // Ids need to be unique within a platform only, so the type is part of the key.
  expect(new Set(catalogue.map(({ type, id }) => `${type} ${id}`)).size).toBe(catalogue.length)
})

describe('paging', () => {
  // The cases take different ways through the code: a category, a special selection, a search and
  // the video list. Some leave out pageSize to cover the default.
  it.each([
    ['goods_data/index', { datatype: 'custom', apitype: 'tb', cid: 9, pageSize: 10, sort: 'pop' }],
    ['goods_data/index', { datatype: 'special', apitype: 'pdd', specialtype: 'hotGoods', material_id: 2 }],
    ['goods_list', { apitype: 'jd', keywords: '运动鞋', pageSize: 4, sort: 'price_asc' }],
    ['tao_bao_special/index', { specialtype: 'douHuo', haodankuid: 0 }],
  ])('%s shows all goods once and refuses the page after the last', async (endpoint, fields) => {
    const phone = phoneAt()
    const found = ids(await all(phone, endpoint, fields))
    // The later pageSize replaces the one from the case, so the same list is cut at other places.
    const atOnce = ids(await all(phone, endpoint, { ...fields, pageSize: 50 }))
    // Repeated goods would make the set smaller than the list.
    expect(new Set(found).size).toBe(found.length)
    expect(found.length).toBeGreaterThan(5)
    // Equal lists show that the page size changes neither the order nor the content.
    expect(found).toEqual(atOnce)
  })

  it('gives an empty first page if a list is empty', async () => {
    // Only an empty first page is a success; later pages beyond the end are refused.
    expect(await phoneAt().get('goods_list', { apitype: 'jd', keywords: 'qwertz', page: 1 })).toMatchObject({
      code: 1,
      data: [],
    })
  })

  it('keeps the order of a personal list until the user loads its first page again', async () => {
    const phone = phoneAt(new Office(), '13800000004')
    const list = { datatype: 'special', apitype: 'tb', specialtype: 'guesslike', pageSize: 20 }
    // The second page is asked for before any first page, so the order has to be fixed by this
    // request too.
    const before = ids((await phone.get('goods_data/index', { ...list, page: 2 })).data)
    const pets = goodsOn('tb').find(({ category }) => category.name === '宠物')!
    // Looking at pet goods changes what the user is likely to want. If page 2 were sorted anew
    // now, goods could repeat or go missing while the user scrolls.
    await phone.get('foot_prints/insert', { type: pets.letter, goodsId: pets.id })
    expect(ids((await phone.get('goods_data/index', { ...list, page: 2 })).data)).toEqual(before)

    // The first page makes a new order, in which more than 5 of the 20 goods must come from the
    // category just looked at.
    const { data } = await phone.get('goods_data/index', { ...list, page: 1 })
    const shown = new Set(ids(data))
    expect(
      goodsOn('tb').filter(({ id, category }) => shown.has(id) && category === pets.category).length,
    ).toBeGreaterThan(5)
  })
})

describe('search', () => {
  it('applies every filter', async () => {
    const found = await all(phoneAt(), 'goods_list', {
      apitype: 'pdd',
      keywords: '零食',
      coupon: 'true',
      minprice: 10,
      maxprice: 60,
      maxquan: 5,
      sort: 'price_desc',
    })
    const prices = found.map(({ discount_price }) => discount_price)
    // Without results the smallest price would be Infinity and the largest -Infinity, and the
    // limits below would hold for nothing.
    expect(found.length).toBeGreaterThan(2)
    expect(Math.min(...prices)).toBeGreaterThanOrEqual(10)
    expect(Math.max(...prices)).toBeLessThanOrEqual(60)
    // Despite its name, maxquan is the lowest coupon value that is accepted.
    expect(Math.min(...found.map(({ coupon_price }) => coupon_price))).toBeGreaterThanOrEqual(5)
    expect(prices).toEqual([...prices].sort((one, other) => other - one))
  })

  it('finds goods by their whole title, by words in another order, and by the words of a sentence', async () => {
    const phone = phoneAt()
    // The index is arbitrary; the whole title must bring exactly these goods to the front.
    const wanted = goodsOn('suning')[30]
    const first = async (keywords: string) => (await phone.get('goods_list', { apitype: 'suning', keywords })).data[0]
    expect(await first(wanted.title)).toMatchObject({ goods_id: wanted.id })
    for (const words of ['无线降噪耳机', '降噪耳机 地铁上用的']) expect((await first(words)).title).toContain('耳机')
  })

  it.each([
    ['纸巾', '抽纸'],
    ['裙子', '裙'],
    ['墨镜', '太阳镜'],
  ])('finds %s, although the titles have another word for it', async (keywords, name) => {
    const { data } = await phoneAt().get('goods_list', { apitype: 'tb', keywords })
    // The other word must already appear in the first result, not just somewhere in the list.
    expect(data[0]?.title).toContain(name)
  })

  it('finds goods by a copied text: by its link, or else by its words', async () => {
    const [goods] = goodsOn('tb')
    const titles = async (keywords: string) => {
      const { data } = await phoneAt().get('goods_list', { apitype: 'tb', keywords })
      return data.map(({ title }: GoodsRecord) => title)
    }
    // This short link names no goods, so the search has to fall back on the words and ignore the
    // link and the code around them.
    const shared = '【淘宝】https://m.tb.cn/h.5Yx8abc CZ3457 「法式碎花连衣裙」点击链接直接打开'
    expect(await titles(shared)).toEqual(await titles('法式碎花连衣裙'))
    // A link with an id decides alone: the words would match more goods, but just the linked ones
    // are found.
    expect(await titles(`连衣裙 https://item.taobao.com/item.htm?id=${goods.id}`)).toEqual([goods.title])
    // With neither known goods nor words left, the result is empty and not the whole catalogue.
    expect(await titles('https://m.tb.cn/h.5Yx8abc')).toEqual([])
  })
})

it('always has a current flash sale, with its times on all goods', async () => {
  const phone = phoneAt()
  for (let hours = 0; hours < 24; hours += 3) {
    // The clock is moved in milliseconds, while the times in the replies are seconds. Eight steps
    // of three hours cover a whole day.
    phone.office.advance(3 * 3_600_000)
    const { data } = await phone.get('goods_data/index', { datatype: 'special', specialtype: 'fastBuy' })
    const now = phone.office.seconds()
    // The checkdate is a position in cate, and checkid is the id found there.
    expect(data.cate[data.checkdate].id).toBe(data.checkid)
    expect(data.goodslist.length).toBeGreaterThan(3)
    for (const { start_time, end_time } of data.goodslist) {
      expect(start_time).toBeLessThanOrEqual(now)
      expect(end_time).toBe(data.seckillendtime)
      // A sale that ends at this very second no longer counts as current.
      expect(end_time).toBeGreaterThan(now)
    }
  }
})
