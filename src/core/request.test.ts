import { md5 } from 'js-md5'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { build } from '@config'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { callServer } from './ask'
import { pelDoajaxRequestVux, pelDosetAuthTokenVux, pelDouploadImageVux, allowLoginAfterTap } from './request'
import { fakeServer, logIn } from './testing'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  phone = fakePhone({ window: 'goods' })
  logIn()
})

describe('the signature', () => {
  it.each([
    ['names descend, capitals come last', { a: 1, B: 2, b: 3 }, 'b=3&a=1&B=2&'],
    ['no value is left out, the empty text is not', { a: null, b: undefined, c: 'undefined', d: '' }, 'd=&'],
    [
      'records, lists and texts that look like them are left out',
      { a: [1], b: { c: 1 }, d: 'x[1]', e: '{', f: 0 },
      'f=0&',
    ],
    ['texts count in lower case', { a: 'Über 鞋', b: true }, 'b=true&a=über 鞋&'],
  ])('%s', (_rule, fields, pairs) => {
    const text = build.signPrefix + pairs + build.serverAuthCode
    expect(pelDosetAuthTokenVux(fields)).toBe(md5(text.toLowerCase()))
  })

  it('begins with the id of an outside account when there is one', () => {
    expect(pelDosetAuthTokenVux({ unionid: 'oX' })).toBe(md5(`oxunionid=ox&${build.serverAuthCode}`.toLowerCase()))
  })
})

describe('a call', () => {
  it('lays its fields over those of the session, but for who calls', async () => {
    const calls = fakeServer({ 'user/read': { code: '1', msg: '', data: 'yes' } })
    const fields = { uid: 9, word: '鞋 & 袜', page: 1, none: null, goods: [{ id: 3 }] }
    const reply = await pelDoajaxRequestVux('user/read', 'get', fields)

    expect(reply).toEqual({ code: 1, msg: '', data: 'yes' })
    expect(calls[0].address).toContain('index.php?s=/newapi/user/read&')
    expect(calls[0].fields).toMatchObject({
      uid: '7',
      token: 'mine',
      word: '鞋 & 袜',
      'goods[0][id]': '3',
      terminalType: 'app',
    })
    expect(calls[0].fields).not.toHaveProperty('none')
  })

  it('posts a form', async () => {
    const calls = fakeServer({})
    await pelDoajaxRequestVux('user/write', 'POST', { name: '小鹿' })
    expect(calls[0]).toMatchObject({ method: 'POST', endpoint: 'user/write', fields: { name: '小鹿' } })
    expect(calls[0].address).not.toContain('&')
  })

  it.each([
    ['an error status', () => new Response('{"code":1}', { status: 500 })],
    ['a body that is no JSON', () => new Response('<html>')],
    ['JSON without a code', () => Response.json({ status: 401 })],
    ['JSON that says nothing', () => Response.json(null)],
    ['a broken line', () => Promise.reject(new TypeError('Failed to fetch'))],
  ])('settles without a reply after %s', async (_what, answer) => {
    vi.stubGlobal('fetch', async () => answer())
    expect(await pelDoajaxRequestVux('a/b', 'GET')).toBeUndefined()
  })

  it('is not sent without a connection', async () => {
    const calls = fakeServer({ 'a/b': { code: 1 } })
    phone.facts.connectionType = 'none'
    expect(await pelDoajaxRequestVux('a/b', 'GET')).toBeUndefined()
    expect(calls).toEqual([])
  })
})

describe('a reply that the session is over', () => {
  it.each([401, '402'])('with code %j ends it and leads to the login', async (code) => {
    fakeServer({ 'a/b': { code, msg: '', data: '' } })
    expect(await callServer('a/b')).toBeUndefined()
    // The login window opens, and there is no message about the connection.
    expect(phone.toasts).toEqual([])
    expect(storage.get('token')).toBeUndefined()
    expect(storage.get('closeToYeMian')).toBe('goods')
    expect(phone.opened).toMatchObject([{ name: 'login' }])
  })

  it('leaves a newer session alone', async () => {
    fakeServer({
      'a/b': () => {
        storage.set('token', 'newer')
        return { code: 401 }
      },
    })
    await pelDoajaxRequestVux('a/b', 'GET')
    expect(storage.get('token')).toBe('newer')
    expect(phone.opened).toEqual([])
  })

  it('leads whoever came back without one to the login again only when they tap something', async () => {
    fakeServer({ 'a/b': { code: 402 } })
    allowLoginAfterTap()
    const opened = async () => {
      await pelDoajaxRequestVux('a/b', 'GET')
      return phone.opened.length
    }
    expect(await opened()).toBe(1)
    phone.windows = ['root', 'goods']
    expect(await opened()).toBe(1)
    document.body.click()
    expect(await opened()).toBe(2)
  })

  it.each([
    ['the window in front, though a covered page asks', ['root', 'goods', 'cart'], 'cart', ['login']],
    ['the window below the login', ['root', 'cart', 'login-phone'], 'cart', []],
    [
      'where the user came from while they are at the login',
      ['root', 'cart', 'login', 'document'],
      'before',
      ['login'],
    ],
  ])('leads back to %s, and leaves whoever logs in alone', async (_where, windows, back, opened) => {
    fakeServer({ 'a/b': { code: 401 } })
    storage.set('closeToYeMian', 'before')
    phone.windows = windows
    await pelDoajaxRequestVux('a/b', 'GET')
    expect(storage.get('closeToYeMian')).toBe(back)
    expect(phone.opened.map(({ name }) => name)).toEqual(opened)
  })
})

describe('an upload', () => {
  it('sends files with the session and without a signature', async () => {
    phone.device.files.write('cache/a.jpg', new Blob(['picture']))
    const calls = fakeServer({ 'upload_imgs/index': { code: 1, data: 'data/a.jpg' } })
    const reply = await pelDouploadImageVux('upload_imgs/index', 'cache/a.jpg', 'avatar')
    expect(reply?.data).toBe('data/a.jpg')
    expect(calls[0].address).toContain(`upload_imgs/index&firewallToken=${build.firewallToken}`)
    expect(Object.keys(calls[0].fields).sort()).toEqual([
      'avatar',
      'file[]',
      'id',
      'loginTime',
      'position',
      'token',
      'uid',
    ])
  })

  it('of nothing is not sent', async () => {
    const calls = fakeServer({})
    expect(await pelDouploadImageVux('upload_imgs/index', [], 'avatar')).toBeUndefined()
    expect(calls).toEqual([])
  })
})

it('finds an endpoint below the base that its name tells', async () => {
  const calls = fakeServer({})
  await pelDoajaxRequestVux('/shopadmin/login/userscan', 'POST')
  await pelDoajaxRequestVux('user/index', 'POST')
  expect(calls.map(({ address }) => new URL(address).search)).toEqual([
    '?s=/shopadmin/login/userscan',
    '?s=/newapi/user/index',
  ])
})
