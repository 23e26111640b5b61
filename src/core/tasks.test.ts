import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDoaddTaskScoreVux, pelDotaskRouteVux, playTaskVideo } from './tasks'
import { fakeServer } from './testing'
import { toast } from './toast'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => void (phone = fakePhone()))
afterEach(() => toast.hide())

describe('a finished task', () => {
  it('shows its points and tells every page', async () => {
    fakeServer({ 'user_score/taskCenter': { code: 1, data: { msg: '搜索任务', score: 20 } } })
    expect(await pelDoaddTaskScoreVux('search')).toBe(true)
    expect(phone.events).toEqual([{ name: 'taskNumChange' }])
    expect(document.querySelector('.toast-hint')?.textContent).toBe('搜索任务+20积分')
  })

  it.each([
    [{ code: 0 }, false],
    [undefined, undefined],
  ])('that the server answers with %j is not credited', async (reply, answer) => {
    fakeServer({ 'user_score/taskCenter': reply })
    expect(await pelDoaddTaskScoreVux('search')).toBe(answer)
    expect(phone.events).not.toContainEqual({ name: 'taskNumChange' })
  })

  it('counts though its answer gets lost, and once', async () => {
    const answers = [undefined, { code: 1, data: { msg: '视频任务', score: 5 } }]
    const calls = fakeServer({ 'user_score/taskCenter': () => answers.shift() })
    expect(await pelDoaddTaskScoreVux('video')).toBe(true)
    expect(calls[1].fields.callMark).toBe(calls[0].fields.callMark)
  })

  it('counts with the next connection when there is none', async () => {
    const calls = fakeServer({ 'user_score/taskCenter': { code: 1, data: { msg: '视频任务', score: 5 } } })
    phone.facts.connectionType = 'none'
    const credited = pelDoaddTaskScoreVux('video')
    await vi.waitFor(() => expect(phone.events).toContainEqual({ name: 'unanswered' }))
    expect(calls).toEqual([])
    phone.facts.connectionType = 'wifi'
    phone.tell('online')
    expect(await credited).toBe(true)
  })
})

describe('the task of watching a video', () => {
  const ads = { tencentAds: { androidRewardVideoThirtySecondsId: 'A30', iosRewardVideoThirtySecondsId: 'I30' } }

  it.each([
    ['no placement', {}, '14'],
    ['a system whose player fails', ads, '11'],
  ])('can’t start with %s', (_what, setting, version) => {
    storage.set('setting', setting)
    phone.facts.systemVersion = version
    pelDotaskRouteVux()
    expect(phone.toasts).toEqual(['视频加载失败'])
    expect(phone.partners.adverts.rewardVideo).not.toHaveBeenCalled()
  })

  it('says so when no video comes, on systems that can’t tell how one ended, too', async () => {
    phone.facts.systemType = 'ios'
    storage.set('setting', ads)
    phone.partners.adverts.rewardVideo = async () => ({ shown: false, rewarded: false })
    playTaskVideo()
    await vi.waitFor(() => expect(phone.toasts).toEqual(['视频加载失败']))
    expect(phone.events).toEqual([])
  })

  it('is reported once for each video that was seen', async () => {
    const calls = fakeServer({ 'user_score/taskCenter': { code: 0 } })
    storage.set('setting', ads)
    let rewarded = false
    phone.partners.adverts.rewardVideo = async () => ({ shown: true, rewarded })
    pelDotaskRouteVux()
    await vi.waitFor(() => expect(phone.events).toEqual([]))
    rewarded = true
    pelDotaskRouteVux()
    await vi.waitFor(() => expect(calls.map(({ fields }) => fields.type)).toEqual(['video']))
  })
})
