/*
 * Runs live broadcasts with an anchor on one phone and, through lend, a second phone for a viewer
 * or for the same anchor. The first test prepares a broadcast entirely in the app, while the other
 * two put one on air with goOnAir and resume it. What one side does is checked on the other:
 * messages, the goods being explained, a pause, a ban or the end. The tests wait until one side
 * has arrived before the other acts, as the news reaches the phones with a delay.
 */
import { banAnchor, goOnAir, liveOnAir, userByMobile } from '../backoffice/index.ts'
import { endLive } from '../backoffice/live/lives.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const anchor = '13800000003'
const viewer = '13800000004'

test.use({ account: anchor })

/** Waits until the video plays. */
async function expectPlaying(phone: Phone) {
  const video = phone.page('live-details-win').locator('video')
  const at = () => video.evaluate((video: HTMLVideoElement) => video.currentTime)
  // Two readings are compared, as a stream that is joined or resumed may already have a position
  // above zero while it stands still.
  const before = await at()
  await expect.poll(at).toBeGreaterThan(before)
}

test('an anchor starts a broadcast, talks with a viewer and ends the broadcast', async ({
  phone,
  page,
  office,
  lend,
}) => {
  await phone.started()
  await phone.open('videolive-index', 'videolive/video-index-win', { type: 'live' })
  await phone.page('videolive-index').getByRole('button', { name: '我要直播' }).tap()
  await phone.page('videolive-mycenter').getByText('开始直播').tap()
  const room = phone.frame('videolive-liveroom', 'videolive-liveroom-frame')
  await room.getByText('开始直播').tap()
  // Without a cover the broadcast must not start. The anchor stays in the room and goes on
  // preparing it.
  await expect(phone.toast()).toHaveText('请选择封面图')
  await room.getByText('更换封面').tap()
  await page.getByText('从相册中选择').tap()
  await page.locator('input[type=file]').setInputFiles('assets/image/icon/app.png')
  await phone.page('image-tailor').getByText('保存').tap()

  await room.getByText('标签').tap()
  await phone.page('videolive-cate').getByText('美食').tap()
  await phone.page('videolive-cate').getByText('确定').tap()

  await room.getByText('添加').tap()
  const shelf = phone.frame('add-goods', 'videolive-addgoods-frame0').locator('article')
  await shelf.nth(0).tap()
  await shelf.nth(1).tap()
  await phone.page('add-goods').getByText('下一步').tap()
  await phone.page('verify-goods-frame').getByText('确定').tap()
  // The delay keeps the start of the broadcast pending long enough to press the back key in the
  // middle of it.
  office.faults.delay('anchor_user/addAnchorLog', 1000)
  await room.getByText('开始直播').tap()
  // Once this is the latest call, the request is on its way but not yet answered, which is the
  // moment the test is after.
  await expect.poll(() => office.calls.at(-1)!.endpoint).toBe('anchor_user/addAnchorLog')
  // The broadcast has begun by now, so the back key asks the anchor whether to end it.
  await phone.back()
  await expect(room.getByRole('button', { name: '关闭直播' })).toBeVisible()
  // The second press dismisses the question, and the broadcast goes on as if nothing had been
  // asked.
  await phone.back()
  await expect(room.getByText('讲解中')).toBeVisible()

  const other = await lend(viewer)
  await other.started()
  await other.open('videolive-index', 'videolive/video-index-win', { type: 'live' })
  await other.frame('videolive-index', 'livecategory0').getByText('周可可').tap()
  const seat = other.frame('live-details-win', 'pelDolive-details-frameVux')
  // The anchor's own phone is not counted, so a single viewer gives 1.
  await expect(room.getByText('1观看')).toBeVisible()
  await expectPlaying(other)

  await seat.getByText('跟主播说点什么吧').tap()
  await seat.getByPlaceholder('跟主播说点什么吧').fill('这个好吃吗？')
  await seat.getByText('发送').tap()
  await expect(room.getByText('这个好吃吗？')).toBeVisible()
  await room.getByText('跟观众说点什么吧').tap()
  await room.getByPlaceholder('跟观众说点什么吧').fill('特别香')
  await room.getByText('发送').tap()
  await expect(seat.getByText('特别香')).toBeVisible()

  await room.getByRole('button', { name: '直播商品' }).tap()
  const goods = phone.frame('videolive-liveroom', 'videolive-explaingoods')
  // Two goods are on the shelf and one is already being explained, which leaves one button to
  // start with, that of the second. Its title must then appear for the viewer.
  const title = await goods.locator('li h3').nth(1).textContent()
  await goods.getByText('开始讲解').tap()
  await expect(seat.getByText(title!).first()).toBeVisible()
  await goods.getByRole('button', { name: '关闭' }).tap()
  // The list covers part of the room, so the test waits until it is gone.
  await expect(page.locator('[data-frame=videolive-explaingoods]')).toBeHidden()

  await phone.settings({ connection: 'none' })
  await expect(room.getByText('网络已断开')).toBeVisible()
  await phone.settings({ connection: 'wifi' })
  await expect(room.getByText('网络已断开')).toBeHidden()

  await phone.back()
  // Ending the broadcast has to reach both sides: the anchor gets a summary, and the viewer is
  // told that it is over.
  await room.getByRole('button', { name: '关闭直播' }).tap()
  await expect(room.getByText('成交总结')).toBeVisible()
  await expect(seat.getByText('当前直播已结束')).toBeVisible()
})

test('an anchor leaves a broadcast and resumes it, until the operator bans the anchor', async ({
  phone,
  office,
  lend,
}) => {
  const { id } = userByMobile(office, anchor)!.anchor!
  // The office now has a broadcast that no phone has joined, so the anchor's centre offers to
  // resume it.
  goOnAir(office, { anchor: id, title: '试播', img: '', tag: 5, goods: ['901011', '901031'] })
  await phone.started()
  await phone.open('videolive-mycenter', 'videolive/videolive-mycenter')
  const resume = phone.page('videolive-mycenter').getByRole('button', { name: '继续直播' })
  const room = phone.frame('videolive-liveroom', 'videolive-liveroom-frame')
  const present = () => office.groups.usersIn(`live-${id}`).length

  await resume.tap()
  // The viewer comes after the anchor has joined the group, or else there might be no stream to
  // play yet.
  await expect.poll(present).toBe(1)
  const other = await lend(viewer)
  await other.started()
  await other.open('videolive-index', 'videolive/video-index-win', { type: 'live' })
  await other.frame('videolive-index', 'livecategory0').getByText('周可可').tap()
  const seat = other.frame('live-details-win', 'pelDolive-details-frameVux')
  await expectPlaying(other)

  await room.getByRole('button', { name: '关闭' }).tap()
  await room.getByText('暂时退出').tap()
  await expect(seat.getByText('主播暂时离开了')).toBeVisible()
  // A pause is not an end: the viewer sees a notice, but the office keeps the broadcast on air, so
  // it can be resumed below.
  expect(liveOnAir(office, id)).toBeTruthy()

  await resume.tap()
  // The viewer has stayed in the room all the while, so the count is still 1 and playback goes on
  // without entering again.
  await expect(room.getByText('1观看')).toBeVisible()
  await expect(seat.getByText('跟主播说点什么吧')).toBeVisible()
  await expectPlaying(other)
  banAnchor(office, id)
  await expect(seat.getByText('当前直播间已被封禁')).toBeVisible()
  await expect(room.getByText('当前直播已被封禁')).toBeVisible()
  await room.getByText('返回直播首页').tap()
  // The live room is gone and the start page lies above the centre, so the back key can't return
  // to the banned broadcast.
  await expect.poll(() => phone.windows()).toEqual(['root', 'videolive-mycenter', 'videolive-index'])
})

test('a broadcast moves to the phone on which the anchor resumes it, and cannot be resumed after its end', async ({
  phone,
  office,
  lend,
}) => {
  const { id } = userByMobile(office, anchor)!.anchor!
  goOnAir(office, { anchor: id, title: '试播', img: '', tag: 5, goods: ['901011', '901031'] })
  // Both phones resume in the same way, which is why the phone is a parameter.
  async function goOn(on: Phone) {
    await on.open('videolive-mycenter', 'videolive/videolive-mycenter')
    await on.page('videolive-mycenter').getByRole('button', { name: '继续直播' }).tap()
    return on.frame('videolive-liveroom', 'videolive-liveroom-frame')
  }
  await phone.started()
  const room = await goOn(phone)
  // The first phone must hold the broadcast before the second asks for it. Otherwise it would be
  // unclear which one takes over.
  await expect(room.getByText('讲解中')).toBeVisible()
  const second = await lend(anchor)
  await second.started()
  const other = await goOn(second)
  await expect(room.getByText('已在其他设备上继续直播')).toBeVisible()

  // A drag from the left edge closes only the list of goods, not the live room.
  await other.getByRole('button', { name: '直播商品' }).tap()
  // The count matches the two goods given to goOnAir, and shows that the list is loaded before it
  // is dragged away.
  await expect(second.frame('videolive-liveroom', 'videolive-explaingoods').locator('li')).toHaveCount(2)
  await second.rest()
  await second.swipe({ x: 8, y: 600 }, { x: 300, y: 600 })
  await expect(second.document.locator('[data-frame=videolive-explaingoods]')).toBeHidden()
  // With the list closed, the back key now concerns the room itself and brings up the ways to
  // leave it.
  await second.back()
  await other.getByText('暂时退出').tap()
  await expect.poll(() => second.windows()).not.toContain('videolive-liveroom')
  // The office ends the broadcast while the centre on the second phone still offers to resume it.
  // The tap below must therefore meet a broadcast that is over and say so.
  endLive(office, id)
  await second.page('videolive-mycenter').getByRole('button', { name: '继续直播' }).tap()
  await expect(other.getByText('本次直播已结束')).toBeVisible()
})
