import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDocopyVux, pelDogetClipBoardVux, pelDotaobaokeysVux } from './clipboard'
import { fakeServer } from './testing'

const goods = { goodsId: '8', shop_type: 'S', content: '鞋', pic_url: 'a.jpg', price: '9' }

let phone: ReturnType<typeof fakePhone>
let text = ''

beforeEach(() => {
  phone = fakePhone({ window: 'goods' })
  phone.device.clipboard.get = async () => text
  phone.device.clipboard.set = async (value) => {
    text = (await value) ?? ''
    return true
  }
})
afterEach(() => void vi.useRealTimers())

describe('a check of the clipboard', () => {
  it.each([
    ['', 0],
    [' \n', 0],
    ['AB-12_x', 0],
    ['^[a]|\\`\n', 0],
    ['验证码 997587，10分钟内有效', 0],
    ['two words', 1],
    ['https://item.example/?id=1', 1],
    ['鞋', 1],
  ])('of "%s" asks the server %i times', async (copied, asked) => {
    const calls = fakeServer({})
    text = copied
    await pelDotaobaokeysVux()
    expect(calls).toHaveLength(asked)
  })

  it('leaves alone what the app itself copied', async () => {
    const calls = fakeServer({})
    await pelDocopyVux('￥鞋￥', '淘口令')
    await pelDotaobaokeysVux()
    expect(calls).toEqual([])
    expect(phone.toasts).toEqual(['复制淘口令成功'])
  })

  it('offers known goods in a popup, or opens them on their own platform and forgets the text', async () => {
    text = '鞋'
    fakeServer({ 'taokouling/index': { code: 1, data: { ...goods, couponOpenType: '1' } } })
    await pelDotaobaokeysVux()
    expect(phone.opened).toMatchObject([{ name: 'layer-taobaokeys', pageParam: { title: '鞋', img: 'a.jpg' } }])
    expect(text).toBe('鞋')

    fakeServer({ 'taokouling/index': { code: 1, data: { ...goods, couponOpenType: '0' } } })
    await pelDotaobaokeysVux()
    expect(phone.opened[1]).toMatchObject({ name: 'goods-details8', pageParam: { type: 'suning', task: 'search' } })
    expect(text).toBe('')
  })

  it('has one popup open, for the text that was copied last', async () => {
    storage.set('setting', { base: { searchLayer: '1' } })
    for (const code of [0, 1]) {
      text = `鞋${code}`
      fakeServer({ 'taokouling/index': { code, data: { ...goods, couponOpenType: '1' } } })
      await pelDotaobaokeysVux()
    }
    expect(phone.opened.map(({ name }) => name)).toEqual(['layer-search', 'layer-taobaokeys'])
    expect(phone.closed.at(-1)).toBe('layer-search')
  })

  it.each([
    ['1', ['layer-search']],
    ['0', []],
  ])('offers a search for unknown texts while searchLayer is %s', async (searchLayer, names) => {
    text = '你好呀'
    storage.set('setting', { base: { searchLayer } })
    fakeServer({ 'taokouling/index': { code: 0, msg: '', data: '' } })
    await pelDotaobaokeysVux()
    expect(phone.opened.map(({ name }) => name)).toEqual(names)
  })
})

it('checks at each return, in the window in front', () => {
  vi.useFakeTimers()
  pelDogetClipBoardVux()
  for (const window of ['root', 'goods-details8', 'zhuan-lian']) {
    phone.windows = ['root', window]
    phone.tell('resume')
    vi.advanceTimersByTime(2000)
  }
  expect(phone.scripts.map(({ window, frame }) => [window, frame])).toEqual([
    ['root', 'home'],
    ['goods-details8', ''],
  ])
})
