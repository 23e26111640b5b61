/*
 * Tests the share panel with a fake phone and server: how it reads the pictures it is given, and
 * what it downloads and shares for a post.
 */
import { expect, it } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useSharePanel } from './panel'

it('accepts every form in which pages pass pictures', () => {
  fakePhone()
  // Only `,#;` separates pictures, so the comma in `1,2.jpg` stays. An address without a scheme
  // gets `http:`, and a bare path gets the origin of the page.
  const { preview, imgAll } = useSharePanel({ images: 'https://a.example/1,2.jpg,#;//a.example/3.jpg,#;/data/4.jpg' })
  expect(preview.value.pictures).toEqual([
    'https://a.example/1,2.jpg',
    'http://a.example/3.jpg',
    `${location.origin}/data/4.jpg`,
  ])
  expect(imgAll.value).toBe(preview.value.pictures)
})

it('waits for the posters of a post before it shares', async () => {
  const phone = fakePhone()
  const shared: unknown[] = []
  phone.device.apps.installed = () => true
  const loaded: string[] = []
  phone.device.downloads.start = async ({ url, path }) => {
    loaded.push(url)
    return { state: 1, path }
  }
  phone.partners.qq.share = async (_, content) => {
    shared.push(content)
    return { ok: true }
  }
  const poster = 'https://a.example/poster.jpg'
  fakeServer({ 'friend_circle/getImage': { code: 1, data: { url: poster } } })
  const list = { img: ['https://a.example/1.jpg'], pid: 4, goodsid: '77', id: 5, sortType: 1 }
  await useSharePanel({ list, content: '鞋 &amp; 袜<br>59元' }).pelDoshareImageVux('qqFriend')
  // The post's own picture comes first, then the poster from the server.
  expect(loaded).toEqual([list.img[0], poster])
  // The markup arrives as plain text: `&amp;` becomes `&` and `<br>` a line break.
  expect(shared).toMatchObject([{ text: '鞋 & 袜\n59元' }])
})
