import { beforeEach, expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDoopenqVux } from './scan'

let phone: ReturnType<typeof fakePhone>
beforeEach(() => void (phone = fakePhone()))

const scan = (content: string) => {
  phone.device.scanner.open = async () => ({ eventType: 'success', content })
  return pelDoopenqVux()
}
const host = location.host

it.each([
  [`MerchantMoneyCode${host},5`, 'merchant-set-money', 'login'],
  [`o2o${host},7,123`, 'cousume-order', 'cousume-order'],
  [`HomeLogin${host},token`, 'home-login', 'home-login'],
  [`https://a.example/?appname=${host}&code=XIAOLU`, undefined, 'login-phone'],
  [`MerchantMoneyCode${host}.cn,5`, undefined, undefined],
  [`MerchantMoneyCode${host}8,5`, undefined, undefined],
  ['6901234567892', undefined, undefined],
])('%s leads a user to %s and a guest to %s', async (content, forUser, forGuest) => {
  for (const [uid, name] of [
    ['', forGuest],
    ['7', forUser],
  ]) {
    phone = fakePhone()
    storage.set('uid', uid)
    await scan(content)
    expect(phone.opened).toMatchObject(name ? [{ name }] : [])
    expect(phone.toasts).toEqual(name ? [] : ['无法识别'])
  }
})

it('hands the invitation code on', async () => {
  await scan(`https://a.example/?appname=${host}&code=XIAOLU`)
  expect(phone.opened).toMatchObject([{ pageParam: { inviteCode: 'XIAOLU' }, swipeBack: false }])
})
