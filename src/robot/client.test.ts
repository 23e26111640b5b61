import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, logIn } from '@/core/testing'
import { storage, textStore, type FrameOptions } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDorobotshowshareVux } from './client'

let phone: ReturnType<typeof fakePhone>
const hour = 3600

beforeEach(() => {
  phone = fakePhone()
  logIn()
})
afterEach(() => void vi.unstubAllGlobals())

/** Sets up a user whose subscription ends in `ends` seconds, and whose WeChat account has the state `online`. */
function robot({ ends, online = 1 }: { ends?: number; online?: number | string }) {
  const now = Math.floor(Date.now() / 1000)
  const calls = fakeServer({
    'billing_robot/uesr': ends === undefined ? { code: 0 } : { code: 1, data: { end_time: now + ends } },
    'billing_robot/uploadPictures': ({ img }) => ({ code: 1, data: { url: img, thumb: img } }),
    'billing_robot/sendMuchImgCircleFriends': { code: 1 },
  })
  const server = fetch
  vi.stubGlobal('fetch', async (address: string, options: RequestInit) =>
    address.includes('isOnline') ? Response.json({ data: { isOnline: online } }) : server(address, options),
  )
  return calls
}

it('opens the page for whatever is missing, then posts only once in five minutes', async () => {
  const pictures = Array.from({ length: 12 }, (_, index) => `https://a.example/${index}.jpg`)
  const post = () => pelDorobotshowshareVux(pictures, '文案', '口令', 'circle', 'key')
  /** Tries to post, and confirms the popup that opens. */
  async function postAndAgree() {
    const posting = post()
    await vi.waitFor(() => expect(phone.opened.at(-1)).toMatchObject({ name: 'confirm' }))
    const { pageParam } = phone.opened.at(-1) as FrameOptions
    phone.answer('yes')
    await posting
    return { says: pageParam?.content, leadsTo: phone.opened.at(-1)?.name }
  }

  // Without an answer the app doesn't know whether the user has paid, so it doesn't ask for money.
  fakeServer({})
  await post()
  expect(phone.opened).toEqual([])
  expect(phone.toasts.splice(0)).toEqual(['网络不给力，请稍后重试'])

  robot({})
  expect(await postAndAgree()).toEqual({ says: '此功能需要付费才能使用, 是否开通', leadsTo: 'robot-chongzhi' })

  const calls = robot({ ends: hour })
  expect(await postAndAgree()).toEqual({ says: '当前未登录微信，请先登录微信', leadsTo: 'robot-index' })
  storage.set('robotwxuser', { wx_id: 'wx1' })
  expect(await postAndAgree()).toEqual({ says: '当前微信为离线状态，请先上线微信', leadsTo: 'robot-index' })

  textStore.set('__robotLoginStatus__', '1')
  await post()
  await post()
  const posts = calls.filter(({ endpoint }) => endpoint === 'billing_robot/sendMuchImgCircleFriends')
  expect(posts).toHaveLength(1)
  expect(JSON.parse(posts[0].fields.image)).toHaveLength(9)
  expect(phone.toasts).toEqual(['每隔5分钟发一次'])
  expect(phone.events).toEqual([{ name: 'robotSendCircleSuccess' }])

  // The account loses its connection to WeChat for a while. Later it is logged out with another phone.
  textStore.set('__robotGreetStatus__', '1')
  robot({ ends: hour, online: 2 })
  await post()
  expect(textStore.get('__robotGreetStatus__')).toBe('1')
  textStore.set('__robotLoginStatus__', '1')
  robot({ ends: hour, online: 0 })
  await post()
  expect(textStore.get('__robotGreetStatus__')).toBe('0')
  expect(phone.toasts.at(-1)).toBe('请先登录')
  expect(await postAndAgree()).toMatchObject({ says: '当前微信为离线状态，请先上线微信' })

  // The service doesn't tell the state of the account, so no post is sent.
  textStore.set('__robotLoginStatus__', '1')
  const sent = robot({ ends: hour, online: 'wrong key' })
  await post()
  expect(phone.toasts.at(-1)).toBe('网络不给力，请稍后重试')
  expect(sent.map(({ endpoint }) => endpoint)).not.toContain('billing_robot/sendMuchImgCircleFriends')

  robot({ ends: hour, online: 3 })
  await post()
  expect(storage.get('robotwxuser')).toBeUndefined()
})

it("shows the login tab if the robot's main window is already open", async () => {
  phone = fakePhone({ window: 'robot-index', frame: 'robot-circle-search' })
  logIn()
  robot({ ends: hour })
  const posting = pelDorobotshowshareVux([], '', '', 'group', '')
  await vi.waitFor(() => expect(phone.opened).toHaveLength(1))
  phone.answer('yes')
  await posting
  expect(phone.scripts).toEqual([{ window: 'robot-index', frame: '', name: 'footbtn', args: [0] }])
  expect(phone.closed).toHaveLength(1)
})
