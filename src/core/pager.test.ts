import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { effectScope, watch, type EffectScope } from 'vue'
import { fakePhone } from '@/engine/testing'
import * as pager from './pager'
import { fakeServer } from './testing'

type Answer = Record<string, unknown> | undefined

let phone: ReturnType<typeof fakePhone>
let page: EffectScope
beforeEach(() => {
  phone = fakePhone()
  page = effectScope()
})
afterEach(() => page.stop())

const createList = <T>(options: pager.ListOptions<T>) => page.run(() => pager.createList<T>(options))!

const settled = () => new Promise((resolve) => setTimeout(resolve))
const rows = (...names: string[]) => ({ code: 1, msg: '', data: names })

/** A list whose pages hold two items, over a server that knows these pages. */
async function list(pages: Answer[], options: pager.ListOptions<string> = {}) {
  const calls = fakeServer({ orders: ({ page }) => pages[Number(page) - 1] })
  const list = createList<string>({ url: 'orders', pageSize: 2, ...options })
  await settled()
  const scroll = async () => {
    phone.tell('scrolltobottom')
    await settled()
  }
  return { list, scroll, asked: () => calls.map(({ fields }) => Number(fields.page)) }
}

test('one page is held ahead, and the short one ends the list', async () => {
  const { list: orders, scroll, asked } = await list([rows('a', 'b'), rows('c', 'd'), rows('e')])
  expect([orders.list, asked()]).toEqual([
    ['a', 'b'],
    [1, 2],
  ])
  await scroll()
  expect([orders.list, asked()]).toEqual([
    ['a', 'b', 'c', 'd'],
    [1, 2, 3],
  ])
  expect(orders.datastate.hasmore).toBe(true)
  await scroll()
  await scroll()
  expect([orders.list, asked()]).toEqual([
    ['a', 'b', 'c', 'd', 'e'],
    [1, 2, 3],
  ])
  expect(orders.datastate).toMatchObject({ hasmore: false, nodata: false })
})

describe('the first page', () => {
  const refused = { code: 0, msg: 'no', data: '' }
  test.each<[string, Answer, number, object]>([
    ['short', rows('a'), 2, { network: true, hasmore: false, nodata: false }],
    ['empty', rows(), 2, { network: true, hasmore: false, nodata: true }],
    ['empty without a page length', rows(), 0, { network: true, hasmore: false, nodata: true }],
    ['short without a page length', rows('a'), 0, { network: true, hasmore: true, nodata: false }],
    ['good but without its list', { code: 1, msg: '', data: null }, 2, { network: true, hasmore: false, nodata: true }],
    ['refused', refused, 2, { network: true, hasmore: false, nodata: true }],
    ['never there', undefined, 2, { network: false }],
  ])('%s', async (_, reply, pageSize, state) => {
    const { list: orders } = await list([reply], { pageSize, list: ['sample'] })
    expect(orders.datastate).toMatchObject(state)
    expect(orders).toMatchObject({
      list: Array.isArray(reply?.data) ? reply.data : [],
      isSettled: true,
      dataLock: true,
    })
  })
})

test('an empty later page ends nothing, a refused one does', async () => {
  const {
    list: orders,
    scroll,
    asked,
  } = await list([rows('a', 'b'), rows(), rows('c', 'd'), { code: 0, msg: '', data: '' }])
  await scroll()
  expect(orders.datastate.hasmore).toBe(true)
  await scroll()
  expect([orders.list, asked()]).toEqual([
    ['a', 'b', 'c', 'd'],
    [1, 2, 3, 4],
  ])
  expect(orders.datastate).toMatchObject({ hasmore: false, nodata: false })
})

test('no page is lost or shown twice on a bad line', async () => {
  const pages: Answer[] = [rows('a', 'b'), rows('c', 'd'), undefined, rows('g')]
  const { list: orders, scroll, asked } = await list(pages)

  phone.facts.connectionType = 'none'
  await scroll()
  expect([orders.list, phone.toasts]).toEqual([['a', 'b'], ['当前无网络，请稍后重试']])

  phone.facts.connectionType = 'wifi'
  await scroll()
  expect(orders).toMatchObject({ list: ['a', 'b', 'c', 'd'], dataLock: true })

  pages[2] = rows('e', 'f')
  for (let times = 0; times < 3; times++) await scroll()
  expect(orders.list.join('')).toBe('abcdefg')
  expect(asked()).toEqual([1, 2, 3, 3, 4])
})

test('a list that is asked for the same again keeps its rows and its place when nothing comes', async () => {
  const { list: orders, scroll, asked } = await list([rows('a', 'b'), rows('c', 'd'), rows('e')])
  await scroll()
  phone.facts.connectionType = 'none'
  await orders.restart()
  expect(orders.datastate.network).toBe(true)
  phone.facts.connectionType = 'wifi'
  await scroll()
  expect(orders.list.join('')).toBe('abcde')
  expect(asked()).toEqual([1, 2, 3])

  phone.facts.connectionType = 'none'
  await orders.restart({ sort: 'price' })
  expect([orders.list, orders.datastate.network]).toEqual([[], false])
})

test('a server that is busy for a moment is no empty list, and no end of one', async () => {
  const busy = { code: 0, msg: '服务器繁忙，请稍后再试', data: '' }
  const pages: Answer[] = [busy, busy]
  const { list: orders, scroll, asked } = await list(pages)
  expect(orders).toMatchObject({ list: [], datastate: { network: false, nodata: false, refusal: busy.msg } })

  pages[0] = rows('a', 'b')
  await orders.restart()
  pages[0] = busy
  await orders.restart()
  pages[0] = undefined
  await orders.restart()
  expect([orders.list, phone.toasts]).toEqual([
    ['a', 'b'],
    [busy.msg, '网络不给力，请稍后重试'],
  ])
  expect(orders.datastate).toMatchObject({ nodata: false, refusal: '', hasmore: true })

  pages[1] = rows('c')
  await scroll()
  await scroll()
  expect(orders.list.join('')).toBe('abc')
  expect(asked()).toEqual([1, 1, 2, 1, 1, 2])

  pages[0] = { code: 0, msg: '暂无订单', data: '' }
  await orders.restart()
  expect(orders).toMatchObject({ list: [], datastate: { nodata: true, refusal: '' } })
})

test('what got lost or refused by a busy server comes by itself, without a word', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const busy = { code: 0, msg: '服务器繁忙，请稍后再试', data: '' }
  const answers: Answer[] = [undefined, busy, rows('a', 'b'), undefined, rows('c')]
  const calls = fakeServer({ orders: () => answers.shift() })
  const orders = createList<string>({ url: 'orders', pageSize: 2 })
  await vi.advanceTimersByTimeAsync(0)
  const stands: boolean[] = []
  const seen = () => orders.datastate.network
  page.run(() => watch(seen, (has) => stands.push(has), { immediate: true, flush: 'sync' }))
  await vi.advanceTimersByTimeAsync(2000 + 4000 + 2000)
  expect([orders.list, orders.dataNext]).toEqual([['a', 'b'], ['c']])
  expect(calls.map(({ fields }) => fields.page)).toEqual(['1', '1', '1', '2', '2'])
  expect([stands, phone.toasts]).toEqual([[false, true], []])
  vi.useRealTimers()
})

test('who comes back to the app on another day finds what there is then, once there is a connection', async () => {
  const pages = [rows('monday')]
  const { list: orders } = await list(pages)
  pages[0] = rows('tuesday')
  const after = async (news: string, connectionType: 'none' | 'wifi' = 'wifi') => {
    phone.facts.connectionType = connectionType
    phone.tell(news)
    await settled()
    return orders.list[0]
  }
  expect(await after('resume')).toBe('monday')
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 24 * 3_600_000 })
  expect(await after('resume', 'none')).toBe('monday')
  expect(await after('online')).toBe('tuesday')
  vi.useRealTimers()
  expect(phone.toasts).toEqual([])
})

test("yesterday's goods are loaded again each time the user returns, until an answer comes", async () => {
  const pages: Answer[] = [rows('monday')]
  const { list: goods } = await list(pages, { isCatalogue: true })
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 24 * 3_600_000 })
  for (const answer of [undefined, rows('tuesday'), rows('not asked for')]) {
    pages[0] = answer
    phone.tell('viewappear')
    await settled()
  }
  expect(goods.list).toEqual(['tuesday'])
  vi.useRealTimers()
})

test('a page that opens without a connection shows no sample and asks for nothing', async () => {
  phone.facts.connectionType = 'none'
  const { list: orders, asked } = await list([rows('a')], { list: ['sample'] })
  expect(orders).toMatchObject({ list: [], isSettled: true, datastate: { network: false } })
  phone.facts.connectionType = 'wifi'
  await orders.restart()
  expect(orders).toMatchObject({ list: ['a'], datastate: { network: true } })
  expect(asked()).toEqual([1])
})

test('a reply that a restart has overtaken changes nothing', async () => {
  const late: Record<string, () => void> = {}
  fakeServer({
    orders: async ({ tab, page }) => {
      await new Promise<void>((resolve) => (late[tab + page] = resolve))
      return rows(`${tab}${page}.1`, `${tab}${page}.2`)
    },
  })
  const orders = createList<string>({ url: 'orders', pageSize: 2, parameter: { tab: 'a' } })
  const arrive = async (page: string) => {
    late[page]()
    await settled()
  }
  await settled()
  await arrive('a1')
  const outcome = orders.restart({ tab: 'b' })
  const latest = orders.restart({ tab: 'c' })
  await settled()
  await arrive('c1')
  await arrive('a2')
  await arrive('b1')
  expect(orders).toMatchObject({ list: ['c1.1', 'c1.2'], dataNext: [], dataLock: false })
  expect([await outcome, (await latest)?.code]).toEqual([undefined, 1])
  await arrive('c2')
  expect(orders.dataNext).toEqual(['c2.1', 'c2.2'])
})

test('later pages repeat the fields of the first, whatever a filter panel holds by then', async () => {
  const calls = fakeServer({ orders: ({ page }) => rows(`${page}.1`, `${page}.2`) })
  const orders = createList<string>({ url: 'orders', pageSize: 2, parameter: { price: 5 } })
  await settled()
  orders.parameter.price = 9
  orders.more()
  await settled()
  void orders.restart()
  expect(calls.map(({ fields }) => fields.price)).toEqual(['5', '5', '5', '9'])
})

test('a server that counts pages itself or pages by the last item is followed', async () => {
  const item = (list_id: string) => ({ list_id })
  const calls = fakeServer({
    orders: ({ page }) => ({
      code: 1,
      msg: '',
      data: { page: page === '1' ? '4' : page, goods: [item(`after ${page}`)] },
    }),
  })
  const replies: unknown[] = []
  const list = createList({ url: 'orders', pageSize: 1, path: 'goods', onFirstReply: (reply) => replies.push(reply) })
  await settled()
  expect(calls.map(({ fields }) => [fields.page, fields.list_id])).toEqual([
    ['1', undefined],
    ['5', 'after 1'],
  ])
  expect(replies).toMatchObject([{ code: 1, data: { page: '4' } }])
  await list.restart()
  expect(calls[2].fields).not.toHaveProperty('list_id')
})

describe('when the user returns', () => {
  afterEach(() => void vi.unstubAllGlobals())
  let turnTo = () => {}
  /** Whether the page is on the screen, and not a tab beside it. */
  const show = (isIntersecting: boolean) =>
    vi.stubGlobal(
      'IntersectionObserver',
      class {
        constructor(readonly tell: (entries: object[]) => void) {
          turnTo = () => tell([{ isIntersecting: true }])
        }
        observe = () => this.tell([{ isIntersecting }])
        disconnect = () => {}
      },
    )
  beforeEach(() => show(true))

  interface Order {
    id: string
    state?: string
  }
  const page = (...data: Order[]) => ({ code: 1, msg: '', data })
  const [a, b, c, d, e] = Array.from('abcde', (id): Order => ({ id }))

  /** Two pages of orders are on show when the user leaves. Afterwards the server has these pages. */
  async function comeBack(now: Answer[], whileAsking = () => {}, options: pager.ListOptions<Order> = {}) {
    let pages: Answer[] = [page(a, b), page(c, d), page(e)]
    const calls = fakeServer({ orders: ({ page }) => pages[Number(page) - 1] })
    const orders = createList<Order>({ url: 'orders', pageSize: 2, ...options })
    await settled()
    phone.tell('scrolltobottom')
    await settled()
    calls.length = 0
    pages = now
    phone.tell('viewappear')
    whileAsking()
    await settled()
    await settled()
    const text = orders.list.map(({ id, state = '' }) => id + state).join(' ')
    return { text, orders, asked: calls.map(({ fields }) => fields.page).join('') }
  }
  const touch = () => void dispatchEvent(new Event('pointerdown'))
  const paid = { ...c, state: ':paid' }

  test.each<[string, Answer[], (() => void) | undefined, string, string]>([
    ['changed rows change in their places', [page(a, b), page(paid, d)], undefined, 'a b c:paid d', '123'],
    ['rows come and go', [page(e, a), page(paid, d)], undefined, 'e a c:paid d', '123'],
    ['none moves under a finger', [page(e, a), page(paid, d)], touch, 'a b c:paid d', '123'],
    ['all stay when an answer is lost', [page(e, a), undefined], undefined, 'a b c d', '12'],
    ['an empty list says so', [page()], undefined, '', '1'],
    ['a row that moves on to the next page comes once', [page(e, a), page(a, b), page(c)], undefined, 'e a b c', '123'],
    ['a server may send the same page for every number', [page(a, b), page(a, b)], undefined, 'a b', '12'],
  ])('%s', async (_, now, whileAsking, text, asked) => {
    expect(await comeBack(now, whileAsking)).toMatchObject({ text, asked })
    expect(phone.toasts).toEqual([])
  })

  test.each([
    ['new rows come, though a message has just had the list loaded', true, () => phone.tell('viewappear')],
    ['a tab beside the one on show has the new rows when the user turns to it', false, () => turnTo()],
  ])('%s', async (_, isShown, look) => {
    let rows = page(a)
    fakeServer({ orders: () => rows })
    const orders = createList<Order>({ url: 'orders', pageSize: 2 })
    await settled()
    rows = page(b, a)
    show(isShown)
    phone.tell('messageArrived')
    look()
    await settled()
    expect(orders.list.map(({ id }) => id)).toEqual(['b', 'a'])
  })

  /** One page of orders. The server makes its next replies at once, and sends them when `arrive` is called. */
  async function slowList(all: Order[]) {
    let arrive = () => {}
    let line = Promise.resolve()
    fakeServer({
      orders: async ({ tab = '' }) => {
        const reply = page(...all.filter(({ id }) => id.startsWith(tab)).map((order) => ({ ...order })))
        await line
        return reply
      },
    })
    const orders = createList<Order>({ url: 'orders' })
    await settled()
    line = new Promise((resolve) => (arrive = resolve))
    return {
      orders,
      arrive: async () => {
        arrive()
        await settled()
        await settled()
      },
    }
  }

  test.each<[string, (orders: pager.ListPageState<Order>) => unknown]>([
    ['the user has changed a row', (orders) => orders.change(orders.list[0], { state: ':read' })],
    ['a message has come', () => phone.tell('messageArrived')],
  ])('a reply is too old if %s in the meantime', async (_, act) => {
    const all: Order[] = [{ id: 'a' }, { id: 'b' }]
    const { orders, arrive } = await slowList(all)
    phone.tell('viewappear')
    await settled()
    all[0].state = ':read'
    all[1].state = ':paid'
    act(orders)
    await arrive()
    expect(orders.list).toEqual(all)
  })

  test.each([
    ['after a while', async () => void (await vi.advanceTimersByTimeAsync(2000))],
    ['with the next connection', () => phone.tell('online')],
  ])('an answer that was lost comes %s', async (_, wait) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    let reply: Answer = page(a)
    fakeServer({ orders: () => reply })
    const orders = createList<Order>({ url: 'orders' })
    await vi.advanceTimersByTimeAsync(0)
    reply = undefined
    phone.tell('viewappear')
    await vi.advanceTimersByTimeAsync(0)
    reply = page(b, a)
    await wait()
    await vi.advanceTimersByTimeAsync(0)
    expect(orders.list).toEqual([b, a])
    vi.useRealTimers()
  })

  test('a covered page waits for the user, as the server may mark as read what it sends', async () => {
    let reply: Answer = page(a)
    const calls = fakeServer({ orders: () => reply })
    createList<Order>({ url: 'orders' })
    await settled()
    reply = undefined
    phone.tell('viewappear')
    await settled()
    phone.windows.push('above')
    phone.tell('online')
    await settled()
    expect(calls).toHaveLength(2)
  })

  test('the page fetched ahead is loaded again, too', async () => {
    const pages = [page(a, b), page(c, d)]
    fakeServer({ orders: ({ page }) => pages[Number(page) - 1] })
    const orders = createList<Order>({ url: 'orders', pageSize: 2 })
    await settled()
    pages[1] = page(paid, d)
    for (const news of ['viewappear', 'scrolltobottom', 'scrolltobottom']) {
      phone.tell(news)
      await settled()
    }
    expect(orders.list).toEqual([a, b, paid, d])
  })

  test('the next page is fetched ahead again, as a panel that scrolls by itself waits for it', async () => {
    const { orders } = await comeBack([page(a, b), page(c, d), page(e)])
    expect(orders.dataNext).toEqual([e])
  })

  test('in whatever order things happen, the user finds each row once in the end', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    for (let history = 1; history <= 300; history++) {
      phone = fakePhone()
      let last = history
      const pick = (count: number) => (last = (last * 16807) % 2147483647) % count
      const pass = (most: number) => new Promise((resolve) => setTimeout(resolve, pick(most)))
      const open = Array.from({ length: 5 + pick(25) }, (_, index) => ({ id: String(index) }))
      let isFailing = false
      fakeServer({
        orders: async ({ page: number }) => {
          await pass(100)
          const rows = open.slice(5 * Number(number) - 5, 5 * Number(number))
          await pass(100)
          if (isFailing) return undefined
          return rows.length || number === '1' ? page(...rows) : { code: 0, msg: '没有更多了', data: '' }
        },
      })
      const orders = createList<Order>({ url: 'orders', pageSize: 5 })
      const finish = (act: (row: Order) => unknown) => {
        const row = orders.list[pick(orders.list.length || 1)]
        const index = open.findIndex(({ id }) => id === row?.id)
        if (index >= 0) act(...(open.splice(index, 1) as [Order]))
      }
      const scroll = () => phone.tell('scrolltobottom')
      const acts = [
        scroll,
        scroll,
        touch,
        () => phone.tell('viewappear'),
        () => phone.tell('messageArrived'),
        () => orders.restart(),
        () => finish((row) => orders.change(row, { state: ':done' })),
        () => finish((row) => orders.remove(row)),
        () => (isFailing = !isFailing),
      ]
      for (let times = 0; times < 25; times++) {
        acts[pick(acts.length)]()
        await vi.advanceTimersByTimeAsync(pick(150))
      }
      isFailing = false
      for (let times = 0; times < 12; times++) {
        await vi.advanceTimersByTimeAsync(1000)
        scroll()
      }
      const shown = orders.list.filter(({ state }) => !state).map(({ id }) => id)
      expect([history, ...shown]).toEqual([history, ...open.map(({ id }) => id)])
      expect(orders.datastate.hasmore).toBe(false)
    }
    vi.useRealTimers()
  })

  test('a list that waits for a search stays empty', async () => {
    const calls = fakeServer({ orders: page(a) })
    createList<Order>({ url: 'orders', start: 'call' }).isSettled = true
    phone.tell('viewappear')
    await settled()
    expect(calls).toEqual([])
  })

  test('goods stay as they are until another day', async () => {
    expect(await comeBack([page(e)], undefined, { isCatalogue: true })).toMatchObject({ text: 'a b c d', asked: '' })
  })

  test.each(['loginSuccessEvent', 'upgradeSuccessful'])('goods are loaded again after %s', async (news) => {
    const calls = fakeServer({ goods: page(a) })
    createList<Order>({ url: 'goods', isCatalogue: true })
    await settled()
    phone.tell(news)
    expect(calls).toHaveLength(2)
  })

  test('a page that appears for the first time asks once', async () => {
    const calls = fakeServer({ orders: page(a) })
    createList<Order>({ url: 'orders', pageSize: 2 })
    phone.tell('viewappear')
    await settled()
    expect(calls).toHaveLength(1)
  })
})

test('rows that were dealt with keep their place, and none of those that follow is left out', async () => {
  const all = Array.from('abcdefgh', (id) => ({ id, isDone: false }))
  fakeServer({
    orders: ({ page }) => {
      const open = all.filter(({ isDone }) => !isDone)
      return { code: 1, msg: '', data: open.slice(2 * Number(page) - 2, 2 * Number(page)) }
    },
  })
  const orders = createList<(typeof all)[number]>({ url: 'orders', pageSize: 2 })
  await settled()
  const finish = async (index: number, act: (row: (typeof all)[number]) => unknown) => {
    const row = orders.list[index]
    all.find(({ id }) => id === row.id)!.isDone = true
    await act(row)
  }
  await finish(0, (row) => orders.change(row, { isDone: true }))
  await finish(1, (row) => orders.remove(row))
  for (let times = 0; times < 6; times++) {
    phone.tell('scrolltobottom')
    await settled()
  }
  expect(orders.list.map(({ id }) => id).join('')).toBe('acdefgh')
  expect(orders.list[0].isDone).toBe(true)
})

test('a list can wait for its page', async () => {
  const { list: orders, scroll, asked } = await list([rows('a')], { start: 'call' })
  await scroll()
  expect([asked(), orders.datastate.hasmore]).toEqual([[], true])
})
