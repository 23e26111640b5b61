import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDorouteVux, type RouteRecord } from './router'
import { fakeServer } from './testing'

let phone: ReturnType<typeof fakePhone>
const names = () => phone.opened.map(({ name }) => name)

beforeAll(() => void vi.useFakeTimers())
afterAll(() => void vi.useRealTimers())
beforeEach(() => {
  // A page forgets its last route a second later.
  vi.advanceTimersByTime(1000)
  phone = fakePhone()
  fakeServer({})
})

function logIn(user: Record<string, unknown> = {}) {
  const session = {
    uid: 7,
    token: 'mine',
    loginTime: Date.now(),
    isLoginOpen: { time: String(Math.floor(Date.now() / 1000)) },
  }
  for (const [key, value] of Object.entries({ ...session, ...user })) storage.set(key, value)
}

/** Follows a route to its end; replies and gates answer in turns of their own. */
async function follow(route: RouteRecord) {
  pelDorouteVux(route)
  await vi.advanceTimersByTimeAsync(10)
}

const search = { url: 'goods/search', name: 'search', openType: 'win' }
const cart = { url: 'mall/cart', name: 'cart', openType: 'win' }

describe('a route that comes twice', () => {
  it('is followed again after a second', () => {
    pelDorouteVux(search)
    vi.advanceTimersByTime(999)
    pelDorouteVux({ ...search })
    pelDorouteVux(encodeURIComponent(JSON.stringify(search)), 'custom')
    expect(names()).toEqual(['search'])
    vi.advanceTimersByTime(1)
    pelDorouteVux(search)
    expect(names()).toEqual(['search', 'search'])
  })

  it('is followed at once when there was another between', () => {
    for (const route of [search, cart, search]) pelDorouteVux(route)
    expect(names()).toEqual(['search', 'cart', 'search'])
  })

  it('is never held back when it starts a task', () => {
    const route = { name: 'TaskCenter' }
    pelDorouteVux(route)
    pelDorouteVux(route)
    expect(phone.toasts).toEqual(['视频加载失败', '视频加载失败'])
  })
})

describe('what a route opens', () => {
  it('a window or a frame, each at its page', async () => {
    await follow({ ...search, pageParam: { wd: '鞋' }, animateDirection: 'from_bottom' })
    await follow({ url: 'layer/hint', name: 'hint', openType: 'frame', rect: { y: 10 } })
    await follow({ url: 'layer/hint', name: 'nothing', openType: '' })
    expect(phone.opened).toMatchObject([
      { name: 'search', page: 'pelDogoodsVux/pelDosearchVux', pageParam: { wd: '鞋' }, animation: 'from_bottom' },
      { name: 'hint', page: 'pelDolayerVux/pelDohintVux', rect: { y: 10 } },
    ])
  })

  it('a popup over the window, though the route asks for a window that nobody could close', async () => {
    await follow({ url: 'layer/hint', name: 'hint', openType: 'win' })
    expect(names()).toEqual(['hint'])
    expect(phone.windows).toEqual(['root'])
  })

  it('a mini program, by its own id or the app’s', async () => {
    storage.set('setting', { original_id: 'gh_app', mall_original_id: 'gh_mall' })
    const route = { openType: 'wechat', url: 'pages%2Fgoods', pageParam: { id: 1 } }
    await follow({ ...route, terminalType: 'wechat' })
    await follow({ ...route, terminalType: 'wechatmall', original_id: 'gh_own' })
    await follow({ ...route, terminalType: 'other' })
    const opened = vi.mocked(phone.partners.wechat.openMiniProgram).mock.calls.map(([program]) => program)
    expect(opened.map(({ userName }) => userName)).toEqual(['gh_app', 'gh_own', ''])
    expect(opened[0].path).toBe('pages/goods?param={"id":1}')
  })
})

describe('gates', () => {
  it('a route for users leads guests to the login', async () => {
    await follow({ ...cart, islogin: 1 })
    expect(names()).toEqual(['login'])
  })

  it.each([
    ['a level is asked of users', { islogin: 1, power: '1|2' }, { agentType: 2, agentLevel: 3 }, '您的等级暂无权限'],
    ['a level alone asks nothing', { islogin: '0', power: '1|2' }, {}, undefined],
    ['a met level opens', { islogin: 1, power: '1|2' }, { agentType: 1, agentLevel: 2 }, undefined],
    ['fuel needs a phone number', { islogin: 1, url: 'activity/win-tuanyou' }, {}, '您未绑定手机号'],
  ])('%s', async (_rule, route, user, refusal) => {
    logIn(user)
    await follow({ ...cart, ...route })
    expect(phone.toasts[0]).toBe(refusal)
    expect(names()).toEqual(refusal ? [] : ['cart'])
  })

  it.each([
    ['no card', {}, 'vipcard-popup'],
    ['a card', { is_pay_card: 1 }, 'cart'],
    ['no need of one', { vipcardData: { cardtype: 3 } }, 'cart'],
  ])('card goods with %s', async (_card, state, opened) => {
    logIn(state)
    await follow({ ...cart, pageParam: { urlType: '365zozediv' } })
    expect(names()).toEqual([opened])
  })
})

describe('special names', () => {
  beforeEach(() => logIn())

  it.each([
    ['search', {}, 'pelDogoodsVux/pelDosearchVux'],
    ['tongzhi', {}, 'pelDouserVux/pelDopush-log-winVux'],
    ['special/custom', { pageParam: { url: 'https://a.example' } }, 'pelDoindexVux/pelDourlVux'],
    ['special/custom', {}, 'pelDospecialVux/pelDocustomVux'],
    ['index/index', { name: 'jd' }, 'pelDoindexVux/pelDoindexVux'],
    ['special/hotsale-win', { name: 'hotsale' }, 'pelDospecialVux/pelDohotsale-new-winVux'],
    ['special/dou-detail', { openType: '' }, 'pelDospecialVux/pelDodou-detailVux'],
  ])('%s with %j opens %s', async (url, route, page) => {
    await follow({ name: 'any', openType: 'win', url, ...route })
    expect(phone.opened).toMatchObject([{ page }])
  })

  it('the home tab is shown, not opened', async () => {
    await follow({ url: 'index/index', name: 'home', openType: 'win' })
    expect(phone.host.closeToWin).toHaveBeenCalledWith('root')
    expect(phone.scripts).toEqual([{ window: 'root', frame: '', name: 'pelDofootbtnVux', args: [0] }])
    expect(phone.opened).toEqual([])
  })

  it.each([
    [{ code: 1 }, ['shopIntStatus'], []],
    [{ code: 0, data: { contract: '' } }, ['merchants-enter'], []],
    [{ code: 0, msg: '服务器繁忙，请稍后再试', data: '' }, [], ['服务器繁忙，请稍后再试']],
    [undefined, [], ['网络不给力，请稍后重试']],
  ])('a merchant’s application with the reply %j opens %j', async (reply, opened, toasts) => {
    fakeServer({ 'mall_tenants/merchants': reply })
    await follow({ url: 'mall-user/merchants-enter' })
    expect(names()).toEqual(opened)
    expect(phone.toasts).toEqual(toasts)
  })

  it.each([
    ['my-store/mystore-index', {}, '小店功能暂未开启'],
    [
      'my-store/mystore-index',
      { setting: { xiaodian: { shop_suo: 1, level: 2 } }, agentLevel: 1 },
      '当前等级没有权限,请升级',
    ],
    ['my-store/mystore-index', { setting: { xiaodian: { shop_suo: 1, level: 2 } }, agentLevel: 2 }, undefined],
    ['mall-user/merchant-home', {}, '您还没有成为商家'],
    ['mall-user/merchant-home', { shopId: 5 }, undefined],
    ['user/earnings-statement', { agentLevel: '0' }, '您的等级暂无权限'],
  ])('%s with %j: %s', async (url, state, refusal) => {
    for (const [key, value] of Object.entries(state)) storage.set(key, value)
    await follow({ url, name: 'any', openType: 'win' })
    expect(phone.toasts[0]).toBe(refusal)
    expect(names()).toEqual(refusal ? [] : ['any'])
  })
})
