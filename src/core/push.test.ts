import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { pelDoajpushInitVux } from './push'
import { fakeServer, logIn } from './testing'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  vi.useFakeTimers()
  phone = fakePhone()
  pelDoajpushInitVux()
})
afterEach(() => void vi.useRealTimers())

it('goes on receiving for the user when the server says nothing of the session', async () => {
  fakeServer({})
  logIn()
  pelDoajpushInitVux()
  await vi.waitFor(() => expect(phone.partners.push.setAlias).toHaveBeenCalledWith('u7'))
})

it('turns messages into notices, with one sound for those of a kind that come close together', () => {
  const sounds: (string | undefined)[] = []
  phone.device.notices.show = ({ sound }) => void sounds.push(sound)
  for (const [type, wait] of [
    [3, 1000],
    [4, 1000],
    [3, 4000],
    [3, 0],
  ]) {
    phone.tell('pushmessage', { content: '到账', extra: { pushData: JSON.stringify({ type, audio: 'ten' }) } })
    vi.advanceTimersByTime(wait)
  }
  expect(sounds).toEqual(['res/ten.mp3', 'res/ten.mp3', '', 'res/ten.mp3'])
})

it('counts messages once that come together', async () => {
  const calls = fakeServer({ 'push_log/getPushDot': { code: 1, data: 3 } })
  logIn()
  const counted = () => calls.filter(({ address }) => address.includes('getPushDot')).length
  for (let i = 0; i < 3; i++) phone.tell('pushmessage', { content: '到账', extra: {} })
  await vi.advanceTimersByTimeAsync(1000)
  expect(counted()).toBe(1)
  phone.tell('pushmessage', { content: '到账', extra: {} })
  await vi.advanceTimersByTimeAsync(1000)
  expect(counted()).toBe(2)
})

it.each([
  [{ type: 3, title: '佣金消息' }, 'new-push-details', { data: { name: '佣金消息', id: 3 } }],
  [{ type: '6' }, 'merchant-pushlog', { type: 1 }],
  [{ type: 8 }, 'official-inform', { type: '' }],
  [{}, 'login', {}],
])('a tap on the notice %o opens %s', (payload, name, pageParam) => {
  phone.tell('noticeclicked', payload)
  expect(phone.opened).toMatchObject([{ name, pageParam }])
})
