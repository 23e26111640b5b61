/*
 * Follows short videos from the upload of a film to likes and comments, through the same calls
 * that the app makes. An upload takes three steps: fetch credentials, store the bytes, and report
 * the path to the library. Posted videos wait for a review, which the tests get past by moving the
 * office's clock forward.
 */
import { expect, it } from 'vitest'
import { store } from '../partners/storage.ts'
import { phoneAt, picture } from '../testing.ts'
import { banAnchor } from './reports.ts'

const mobile = '13800000003'
/**
 * The first four bytes are the WebM signature that the library looks for; the rest of the content
 * doesn't matter.
 */
const webm = Uint8Array.from([0x1a, 0x45, 0xdf, 0xa3, 0])

/** The phone of an anchor, with a function that uploads a film into the library. */
function anchorPhone() {
  const phone = phoneAt(undefined, mobile)
  const { id: aid } = phone.user.anchor!
  async function upload(bytes = webm, uid = phone.user.uid) {
    // The name has to begin with the user's prefix to be accepted. The size is part of it, so the
    // same bytes get the same name again, and the ending stays `.mp4` whatever the content.
    const name = `addvideo/${uid}${bytes.length}.mp4`
    const { CustomDomainName: domain, bucket, credentials } = (await phone.get('short_video/setting')).data
    await store(phone.office, credentials, { bucket, key: name }, new Blob([bytes]))
    return phone.get('short_video/index', { aid, path: `${domain}/${name}`, img: picture, length: 6, size: '0.01' })
  }
  return { ...phone, aid, upload }
}

it('publishes a film after its review, and lets the anchor withdraw it', async () => {
  const anchor = anchorPhone()
  const { office, aid, upload, get, post } = anchor
  const viewer = phoneAt(office, '13800000004')
  const newest = async () => (await viewer.get('short_video/getPostVideo', { aid, page: 1 })).data[0]
  const mine = async () => (await get('short_video/videoList', { aid, page: 1 })).data[0]
  // Films that no video uses yet.
  const spare = async () => (await get('short_video/getVideo', { aid, page: 1, type: 'audit' })).data

  const { data: film } = await upload()
  expect((await spare())[0]).toEqual(film)
  const draft = {
    id: film.id,
    aid,
    title: '春茶到了',
    intro: '明前头采',
    img: picture,
    cid: 5,
    goods_info: '["901011"]',
  }
  // A viewer can't post with the anchor's id. None of the refused attempts may use up the film, or
  // the valid one below would fail.
  expect(await viewer.post('short_video/postVideo', draft)).toMatchObject({ code: 0 })
  // Unknown ids are dropped from the choice, which leaves it empty.
  expect(await post('short_video/postVideo', { ...draft, goods_info: '["1"]' })).toMatchObject({ msg: '请选择商品' })
  expect(await post('short_video/postVideo', draft)).toMatchObject({ code: 1 })
  expect(await post('short_video/postVideo', draft)).toMatchObject({ msg: '该视频已发布' })

  const { id } = await mine()
  // Status 1 is a video that still waits for its review; three minutes later it has status 2 and
  // viewers can find it.
  expect(await mine()).toMatchObject({ status: 1, title: '春茶到了', video: film.path, order_num: 0 })
  expect(await viewer.get('short_video/videoDetail', { id })).toMatchObject({ code: 0 })
  expect(await spare()).not.toContainEqual(film)
  office.advance(3 * 60_000)
  expect(await newest()).toMatchObject({ id, status: 2 })

  const operate = (phone: Pick<typeof viewer, 'get'>, type: number) =>
    phone.get('short_video/videoOperation', { id, type })
  expect(await operate(viewer, 1)).toMatchObject({ code: 0 })
  // Publishing again requires a withdrawn video, and this one is already published.
  expect(await operate(anchor, 3)).toMatchObject({ code: 0 })
  await operate(anchor, 2)
  expect((await newest()).id).not.toBe(id)
  await operate(anchor, 3)
  expect((await newest()).id).toBe(id)
  await operate(anchor, 1)
  expect((await mine()).id).not.toBe(id)
  // Removing the video sets its film free for another one.
  expect(await spare()).toContainEqual(film)

  banAnchor(office, aid)
  // The ban is noticed before the film or the goods are looked at, so the message is about the
  // anchor.
  expect(await post('short_video/postVideo', draft)).toMatchObject({ code: 0, msg: '主播状态异常' })
})

it('refuses a video with forbidden words, tells the anchor why, and lets the film be used again', async () => {
  const { office, aid, upload, get, post } = anchorPhone()
  const { data: film } = await upload()
  const draft = {
    id: film.id,
    aid,
    title: '全网最低价龙井',
    intro: '头采',
    img: picture,
    cid: 5,
    goods_info: '["903031"]',
  }
  await post('short_video/postVideo', draft)
  office.advance(3 * 60_000)
  // Status 0 marks the refused video, which stays in the anchor's own list.
  expect((await get('short_video/videoList', { aid })).data[0]).toMatchObject({ status: 0 })
  expect((await get('push_log/getPushLog', { type: 4 })).data.data[0].content).toContain('全网最低')
  // A refused video doesn't occupy its film, so the same draft passes with another title.
  expect(await post('short_video/postVideo', { ...draft, title: '明前龙井' })).toMatchObject({ code: 1 })
})

it('takes each film once, and only from the anchor’s own storage', async () => {
  const { upload } = anchorPhone()
  // Both uploads have the same name, and the second must return the existing film with its id, not
  // a new entry.
  expect((await upload()).data).toEqual((await upload()).data)
  // The path begins with another user's id, so it lies outside the anchor's prefix.
  expect(await upload(webm, 10001)).toMatchObject({ code: 0 })
  // The name ends in `.mp4`, but the first bytes belong to no known film format.
  expect(await upload(new TextEncoder().encode('<html>'))).toMatchObject({ code: 0 })
})

it('counts one like for each viewer of a video, and stores comments', async () => {
  const viewer = phoneAt(undefined, '13800000004')
  const [{ id, likes_num: likes, watch_num: views, comment }] = (await viewer.get('short_video/getPostVideo')).data
  const look = async () => (await viewer.get('short_video/videoDetail', { id })).data
  // The second like of the same viewer must change nothing.
  for (const type of [1, 1]) await viewer.get('short_video/videoLikes', { id, type })
  await viewer.get('short_video/videoWatch', { id })
  expect(await viewer.get('short_video/videoComment', { id, count: '  ' })).toMatchObject({ code: 0 })
  await viewer.get('short_video/videoComment', { id, count: ' 好看 ' })
  // Blanks around a comment are stored as they were typed, though a comment of blanks alone is
  // refused.
  const said = { username: viewer.user.username, count: ' 好看 ' }
  expect(await look()).toMatchObject({ likes_num: likes + 1, watch_num: views + 1 })
  // New comments go to the end of the list.
  expect((await look()).comment).toEqual([...comment, expect.objectContaining(said)])
  // Type 0 takes the like back, so the count returns to where it began.
  await viewer.get('short_video/videoLikes', { id, type: 0 })
  expect(await look()).toMatchObject({ likes_num: likes })
})
