import { connect } from 'node:net'
import { describe, expect, it, vi } from 'vitest'
import { build, md5, signToken } from './core/signature.ts'
import { createServer } from './server.ts'
import { phoneAt } from './testing.ts'
import { Office } from './office.ts'

const member = '13800000004'

describe('signature', () => {
  it('signs the plain fields in descending order, in lower case and as UTF-8', () => {
    const fields = { a: '1', B: '中文Ä', b: '', list: '[1]', 'rows[0][id]': '7', note: 'x{y', gone: 'undefined' }
    expect(signToken(fields)).toBe(md5(`${build.signPrefix}b=&a=1&b=中文ä&${build.serverAuthCode.toLowerCase()}`))
    expect(signToken({ unionid: 'Ab' })).toBe(md5(`abunionid=ab&${build.serverAuthCode.toLowerCase()}`))
  })

  it('refuses a call if a field was changed after signing', async () => {
    const { request } = phoneAt()
    const body = new URLSearchParams({ mobile: member, signToken: signToken({ mobile: '13800000001' }) })
    const reply = await request('/index.php?s=/newapi/mobile_verify_code/index', { method: 'POST', body })
    expect(await reply.json()).toMatchObject({ code: 0, msg: '签名错误' })
  })
})

describe('session', () => {
  it('ends at the next login, and ignores a uid in the fields', async () => {
    const old = phoneAt(new Office(), member)
    const { uid } = old.user
    expect(await old.post('user/getUserInfo', { uid: 10002 })).toMatchObject({ code: 401 })
    expect((await old.get('user/userToken')).data.token).toBe(old.session.token)

    const newer = phoneAt(old.office, member)
    expect(await newer.post('user/getUserInfo')).toMatchObject({ code: 1, data: { uid } })
    expect(await old.post('user/getUserInfo')).toMatchObject({ code: 401 })
    // Guests can make these calls, so they still work. The reply to the token check doesn't contain the new token.
    expect(await old.get('app_setting/appSetting')).toMatchObject({ code: 1 })
    expect(await old.get('user/userToken')).toMatchObject({ code: 1, data: { token: '' } })
  })
})

describe('calls', () => {
  it('find their endpoint in any spelling of the controller', async () => {
    const phone = phoneAt(new Office(), member)
    expect(await phone.post('Push_Log/getPushDot')).toMatchObject({ code: 1 })
    expect(await phone.get('services')).toMatchObject({ code: 1 })
    expect(await phone.post('login/userscan', {}, 'home')).toMatchObject({ code: 0, msg: '二维码已失效，请刷新后重试' })
  })

  it('are recorded without secrets, and reported if their endpoint is missing', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue()
    const { office, post } = phoneAt()
    await post('user/login', { username: member, password: 'secret' })
    expect(await post('no/where')).toMatchObject({ code: 0 })
    await post('no/where')
    expect(office.missing).toEqual(['no/where'])
    expect(warn).toHaveBeenCalledOnce()
    expect(office.calls.map(({ endpoint }) => endpoint)).toEqual(['user/login', 'no/where', 'no/where'])
    expect(JSON.stringify(office.calls)).not.toContain('secret')
  })

  it('are not recorded without a valid signature, and refused if they are too long', async () => {
    const { office, request } = phoneAt()
    const send = (text: string) =>
      request('/index.php?s=/newapi/user/login', { method: 'POST', body: new URLSearchParams({ text }) })
    expect(await (await send('long '.repeat(10_000))).json()).toMatchObject({ msg: '签名错误' })
    expect((await send('long '.repeat(100_000))).status).toBe(413)
    expect(office.calls).toEqual([])
  })

  it('can have a long list of ids, but no other long text', async () => {
    const { post } = phoneAt(new Office(), member)
    const long = '12345678###'.repeat(300)
    expect(await post('favorite/removeAll', { id: long })).toMatchObject({ code: 1 })
    expect(await post('favorite/removeAll', { type: long })).toMatchObject({ code: 0 })
  })

  it('are refused if they have too many fields', async () => {
    const { post, request } = phoneAt()
    const fields = (count: number) => Object.fromEntries(Array.from({ length: count }, (_, i) => [`f${i}`, i]))
    expect(await post('services/index', fields(2500))).toMatchObject({ code: 1 })
    expect(await post('services/index', fields(5000))).toMatchObject({ code: 0, msg: '请求格式错误' })

    const body = new FormData()
    for (const name of Object.keys(fields(5000))) body.set(name, '')
    const address = `/index.php?s=/newapi/upload_imgs/index&firewallToken=${build.firewallToken}`
    expect(await (await request(address, { method: 'POST', body })).json()).toMatchObject({ msg: '请求格式错误' })
  })

  it('can be delayed, refused or left unanswered by tests', async () => {
    const { office, get } = phoneAt()
    office.faults.refuse('*')
    office.faults.delay('Services/index', 60)
    const start = Date.now()
    expect(await get('upgrade/index')).toMatchObject({ code: 0, msg: '服务器繁忙，请稍后再试' })
    expect(await get('services/index')).toMatchObject({ code: 1 })
    expect(Date.now() - start).toBeGreaterThan(50)

    office.faults.clear()
    office.faults.silence('upgrade/index')
    const outcome = await Promise.race([get('upgrade/index'), get('services/index').then(() => 'nothing')])
    expect(outcome).toBe('nothing')
  })
})

it('serves an office over the network, and can close while calls wait for a reply', async () => {
  const { office, url, close } = await createServer(new Office())
  office.faults.silence('*')
  const call = fetch(`${url}index.php?s=/newapi/services/index&signToken=${signToken({})}`)
  const ended = expect(call).rejects.toThrow()
  await vi.waitUntil(() => office.calls.length)
  await close()
  await ended
})

it('makes https addresses behind an https proxy on the same machine', async () => {
  const { url, close } = await createServer(new Office())
  const fields = { inviteCode: 'keke88' }
  const path = 'index.php?s=/newapi/user_bind/judgeCode'
  const options = {
    method: 'POST',
    headers: { host: 'app.example', 'x-forwarded-proto': 'https' },
    body: new URLSearchParams({ ...fields, signToken: signToken(fields) }),
  }
  const avatar = async (reply: Promise<Response> | Response) => (await (await reply).json()).data.avatar
  expect(await avatar(fetch(url + path, options))).toMatch(/^https:/)
  // Headers of other machines aren't trusted.
  expect(await avatar(phoneAt().request(`/${path}`, options))).toMatch(/^http:/)
  await close()
})

it('limits large uploads at the same time, but not small ones, and ends uploads that have stopped', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { url, close } = await createServer(new Office())
  const address = `/index.php?s=/newapi/upload_imgs/index&firewallToken=${build.firewallToken}`
  const happened: string[] = []
  for (let i = 0; i < 4; i++) {
    const line = connect(Number(new URL(url).port))
    line.on('close', () => happened.push('ended'))
    const head = `POST ${address} HTTP/1.1\r\nhost: phone\r\ncontent-length: 2000000\r\n\r\n`
    await new Promise((sent) => line.write(`${head}half of it`, sent))
  }
  async function upload(size: number) {
    const body = new FormData()
    body.set('file[]', new File([new Uint8Array(size)], 'holiday.png'))
    await fetch(url + address.slice(1), { method: 'POST', body })
  }
  await upload(1000)
  const answer = upload(2_000_000).then(() => happened.push('answered'))
  await vi.waitUntil(() => vi.getTimerCount() >= 5)
  await vi.advanceTimersByTimeAsync(29_000)
  expect(happened).toEqual([])
  await vi.advanceTimersByTimeAsync(1000)
  await answer
  expect(happened.filter((what) => what === 'ended')).toHaveLength(4)
  vi.useRealTimers()
  await close()
})

it('offers the partners’ services only to this machine by default', async () => {
  const ask = async (options: Parameters<typeof createServer>[1]) => {
    const { url, close } = await createServer(new Office(), options)
    const { status } = await fetch(`${url}partners/sms?mobile=${member}`)
    await close()
    return status
  }
  expect([await ask({}), await ask({ host: '0.0.0.0' }), await ask({ host: '0.0.0.0', partners: true })]).toEqual([
    200, 503, 200,
  ])
})
