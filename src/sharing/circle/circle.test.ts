/*
 * Runs the actions on posts, which are copying, saving, sharing and planting, against a fake phone
 * and a fake server. Copied texts collect in `copied`, and answers taken from a list with `shift`
 * let the same action fail first and succeed later. That shows both what a refusal leaves
 * unchanged and what is loaded only once.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { fakeServer, logIn } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import type { Material, DealsPost } from './item'
import { copyKeysLink, savePost, share } from './material'
import { collection, followPlants } from './plants'
import { copyDeals } from './deals'
import { samples } from './sample'
import { copywritinghtml } from './texts'

let phone: ReturnType<typeof fakePhone>
let copied: string[]

beforeEach(() => {
  phone = fakePhone()
  logIn()
  copied = []
  // Takes a promise too, since `copyDeals` hands over its text before the links are loaded. An
  // empty or missing text isn't recorded and counts as not copied.
  phone.device.clipboard.set = async (coming) => {
    const text = await coming
    return text ? Boolean(copied.push(text)) : false
  }
  document.querySelector('.toast-hint')?.remove()
})

const post = (more: Partial<Material>): Material => ({ ...samples[0], id: 9, goods_id: '5', ...more })

// In the first case the address includes `&amp;y=2` and ends at the full-width comma. In the last,
// "http" without "://" is an ordinary word and stays.
it.each([
  ['看这里https://s.example/a-b?x=1&amp;y=2，好用', '看这里，好用'],
  ['HTTP://s.example:80/好\n第二行', '好<br>第二行'],
  ['http和https都行', 'http和https都行'],
])('removes web addresses from a text, but nothing else: %s', (text, html) => expect(copywritinghtml(text)).toBe(html))

it('loads a link only once, and copies nothing when the server refuses it', async () => {
  const links = [
    { code: 0, msg: '商品已下架' },
    { code: 1, data: 'https://buy.example/?a=1&copy=2' },
  ]
  const calls = fakeServer({
    'friend_circle_new/downLink': () => links.shift(),
    'friend_circle_new/getImage': { code: 0, msg: '暂无海报' },
  })
  const jd = reactive(post({ shop_type: 'J', copywriting: '鞋 &amp; 袜\n好穿' }))
  await savePost(jd)
  expect([copied, phone.toasts]).toEqual([[], ['商品已下架']])
  await savePost(jd)
  await copyKeysLink(jd)
  // The `&copy` must survive: the text of the post has its entities decoded, but decoding the link
  // as well would turn this into "©".
  const link = 'https://buy.example/?a=1&copy=2'
  expect(copied).toEqual([`鞋 & 袜\n好穿\n优惠链接：[${link}]`, link])
  // One call was refused and one succeeded. `copyKeysLink` then uses the link that the post
  // already holds.
  expect(calls.filter(({ endpoint }) => endpoint.endsWith('downLink'))).toHaveLength(2)
})

it('passes text, code, pictures and posters to the share panel', async () => {
  fakeServer({
    'friend_circle_new/taoKeys': ({ id, copywriting }) => ({
      code: 1,
      data: copywriting.replace('｛淘口令｝', `￥${id}￥`),
    }),
    'friend_circle_new/getImage': { code: 1, data: 'https://a.example/poster.jpg' },
  })
  // The code in the result is ￥5￥, so the server was asked with `goods_id` and not with the post's
  // own id 9.
  await share(post({ copywriting: '鞋&amp;袜', goods_image: ['https://a.example/1.jpg'] }))
  expect(phone.opened).toMatchObject([
    {
      name: 'layer-share',
      pageParam: {
        content: '鞋&amp;袜\nfu至￥5￥去tao寳抢购',
        images: ['https://a.example/1.jpg', 'https://a.example/poster.jpg'],
      },
    },
  ])
})

it('copies a post about cheap goods only if the links of all its goods are known', async () => {
  // Only goods 2 use these answers. The first try fails, the second gets link 2, and the third
  // takes the links kept in the post, so the last answer is never used. Two tries with two goods
  // make the 4 calls.
  const answers = [undefined, { code: 1, data: 'https://buy.example/2' }, { code: 1, data: 'https://buy.example/1' }]
  const calls = fakeServer({
    'friend_circle_new/downLink': ({ id }) => (id === '2' ? answers.shift() : { code: 1, data: 'one' }),
  })
  const line = (text: string, id: number | string) => ({ text, id, supplierId: '' })
  // The first line has no id, so no link is asked for it.
  const content = [line('快看：', ''), line('<br>① 鞋 <b>9元</b>', 1), line('<br>② 袜', 2)]
  const post = {
    id: 1,
    group_id: 'r1',
    create_time: 0,
    shop_type: 'jd',
    img: [],
    goods_ids: [1, 2],
    content,
  } as DealsPost
  await copyDeals(post)
  expect(copied).toEqual([])
  await copyDeals(post)
  await copyDeals(post)
  const text = '快看：\n① 鞋 9元\n② 袜\n优惠链接：[one]\n优惠链接：[https://buy.example/2]'
  expect([copied, calls.length]).toEqual([[text, text], 4])
})

it('updates a planted post on all pages once the server has saved it', async () => {
  const answers = [
    { code: 0, msg: '该素材已下架' },
    { code: 1, msg: '种草成功' },
  ]
  fakeServer({ 'friend_circle_new/circleCollection': () => answers.shift() })
  const here = post({ species_num: 3 })
  // The first post shares the id 9 but belongs to a group, so it must stay as it is. The second is
  // a copy, so a change to `here` alone can't reach it.
  const elsewhere = [{ group_id: 'r9', id: 9, isatt: 0 } as unknown as DealsPost, { ...here }]
  followPlants(() => elsewhere)
  await collection(here)
  expect(elsewhere[1]).toMatchObject({ isatt: 0, species_num: 3 })
  await collection(here)
  await vi.waitFor(() => expect(elsewhere[1]).toMatchObject({ isatt: 1, species_num: 4 }))
  expect(elsewhere[0]).toMatchObject({ isatt: 0 })
})
