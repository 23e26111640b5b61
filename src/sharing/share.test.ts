/*
 * Checks the functions of `Share` against a fake phone and a fake server. `phoneWith` replaces the
 * app check, the download and the share calls of WeChat and QQ, so a test decides what fails and
 * then reads the recorded shares, the toasts or the requests. It has to run before the share,
 * which goes through the replaced functions.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import type { ShareResult } from '@/engine/partners/types'
import { Share } from './share'

// `phoneWith` switches to fake timers, so the real clock is restored here even after a failed
// test.
afterEach(() => void vi.useRealTimers())

/** A phone on which every app is installed and accepts what is shared, except `missing`. Pictures have `bytes` bytes. */
function phoneWith({ bytes = 1000, result = { ok: true } as ShareResult, loads = true, missing = '' } = {}) {
  vi.useFakeTimers()
  const phone = fakePhone()
  const shared: unknown[] = []
  // Both partners record into one list, in call order. An entry holds the call's arguments, for
  // WeChat the scene and the content.
  const share = async (...what: unknown[]) => {
    shared.push(what)
    return result
  }
  phone.device.apps.installed = (app) => app !== missing
  // A failed download writes no file and gives state 0, which `localPicture` turns into
  // `undefined`.
  phone.device.downloads.start = async ({ path }) => {
    if (!loads) return { state: 0, msg: '下载失败' }
    phone.device.files.write(path, 'x'.repeat(bytes))
    return { state: 1, path }
  }
  phone.partners.wechat.share = share
  phone.partners.qq.share = share
  return { phone, shared }
}

// WeChat's picture is reported only after a success, so code 3 gives 0 reports. QQ reports before
// the outcome is known, but not without a picture file.
it.each([
  ['WeChat took the picture', 'wxFriend', {}, 1],
  ['WeChat gave it back', 'wxFriend', { result: { ok: false, code: 3, msg: '' } as ShareResult }, 0],
  ['there was no picture', 'qqFriend', { loads: false }, 0],
])('reports a share to the task centre or not when %s: %s', async (_, channel, phone, reports) => {
  phoneWith(phone)
  const calls = fakeServer({})
  await Share.oneImage(channel, 'https://a.example/1.jpg', '', 'shareGoods')
  // The share has to be reported at once, as the user may close the popup.
  expect(calls.filter(({ fields }) => fields.type === 'shareGoods')).toHaveLength(reports)
})

it.each([
  ['qq', 'qqZone', '未安装QQ客户端', undefined],
  ['qzone', 'qqZone', undefined, '未安装QQ空间客户端'],
  ['wechat', 'wxCircle', '未安装微信客户端', '未安装微信客户端'],
])('without the app %s shows why the share to %s fails', async (missing, channel, one, several) => {
  const { phone } = phoneWith({ missing })
  await Share.oneImage(channel, 'https://a.example/1.jpg')
  expect(phone.toasts.find((text) => text.startsWith('未安装'))).toBe(one)
  // Emptied in place, so that the next search finds only toasts of the second share.
  phone.toasts.length = 0
  await Share.inShareImages('a.jpg,b.jpg', '', channel)
  expect(phone.toasts.find((text) => text.startsWith('未安装'))).toBe(several)
})

it('compresses a thumbnail only if it is too large for other apps', async () => {
  const link = ['标题', '文字', 'https://a.example', 'https://a.example/1.jpg', 0] as const
  const small = phoneWith({ bytes: 31_000 })
  await Share.wechat('session', 'webPage', ...link)
  expect(small.shared).toHaveLength(1)

  // Pictures can't be drawn in this test, so the share of a picture that is too large fails.
  const large = phoneWith({ bytes: 31_001 })
  // 31,001 bytes is one above the limit, so `thumbnail` calls `compress`, which fails here, and
  // the card is never sent.
  await Share.wechat('session', 'webPage', ...link)
  expect(large.shared).toEqual([])
  expect(large.phone.toasts).toEqual(['图片压缩失败'])
})

it("loads the goods of the path's platform, and adds the invitation code to the path", async () => {
  const { shared } = phoneWith()
  vi.stubGlobal('createImageBitmap', async () => ({ width: 1, height: 1 }))
  vi.stubGlobal(
    'OffscreenCanvas',
    class {
      getContext = () => ({ drawImage() {} })
      convertToBlob = async () => new Blob(['x'])
    },
  )
  const calls = fakeServer({ goods_details: { code: 1, data: { goods: { img: '//a.example/1.jpg', title: '鞋' } } } })
  storage.set('code', 'A1B2C3')
  await Share.programWX('page?jd=1&style=jd&goodsId=77')
  expect(calls[0].fields).toMatchObject({ goodsid: '77', apitype: 'jd' })
  expect(shared).toMatchObject([
    ['session', { title: '鞋', miniProgram: { path: 'page?jd=1&style=jd&goodsId=77&invtecode=A1B2C3' } }],
  ])

  // The path of the mini program's own page has no other parameters.
  storage.set('setting', { xiao: { url: 'page' } })
  // Its path has no query yet, so the code is joined with `?` instead of `&`.
  await Share.programWX()
  expect(shared[1]).toMatchObject(['session', { miniProgram: { path: 'page?invtecode=A1B2C3' } }])
  vi.unstubAllGlobals()
})
