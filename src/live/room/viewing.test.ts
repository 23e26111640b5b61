/*
 * Runs `useViewing` against a fake phone and a fake server. `visit` sets up both and creates the
 * room, which starts loading at once, so tests await `answered` before they rely on the server's
 * reply. They then drive the room with `phone.tell` and `onMessage`, and read its state or the
 * last script sent to the player.
 */
import { expect, it } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { liveStates, type LiveRecord } from '../record'
import { talkTypes } from './talk'
import { useViewing } from './viewing'

const live = {
  id: 5,
  aid: 8001,
  status: liveStates.onAir,
  bourl: 'one.webm',
  img: 'cover.webp',
  views_number: 40,
  now_goods: { goods_id: 1, title: '茶' },
} as LiveRecord

/** A user enters a room. `known` is what the opening page has passed, `current` is the server's answer. */
function visit(known: LiveRecord | '', current?: LiveRecord | 'no answer') {
  const phone = fakePhone()
  // Without `current` a reply still arrives, with code 0, and the room becomes `away`. The record
  // is copied because `onMessage` writes into it, and `live` is shared by the tests.
  const reply = { code: current ? 1 : 0, msg: '', data: typeof current === 'object' ? { ...current } : '' }
  fakeServer({ 'anchor_user/LiveDetails': current === 'no answer' ? undefined : reply })
  return {
    phone,
    room: useViewing(known && { ...known }, 8001),
    answered: () => new Promise((resolve) => setTimeout(resolve)),
  }
}

it('stays in the state "failed" until the picture returns, whatever the server says', async () => {
  const { phone, room, answered } = visit(live, live)
  // The failure arrives while the first load is pending. `load` finds the state changed and drops
  // the reply, although that says on air.
  phone.tell('videoUrlError')
  await answered()
  phone.tell('online')
  await answered()
  expect(room.state.value).toBe(liveStates.failed)
  room.onMessage({ type: talkTypes.explains, text: '', bourl: 'https://films.example/two.webm' })
  expect(phone.scripts.at(-1)?.args[0]).toBe('https://films.example/two.webm')
  phone.tell('videoIsBack')
  expect(room.isOnAir.value).toBe(true)
})

it('plays the broadcast once it has loaded, and shows a state when there is none', async () => {
  const { phone, answered } = visit('', live)
  await answered()
  expect(phone.scripts.at(-1)).toMatchObject({ name: 'playVideo', args: ['one.webm', 'cover.webp'] })

  const unknown = visit('')
  await unknown.answered()
  expect(unknown.room.state.value).toBe(liveStates.away)

  const cutOff = visit('', 'no answer')
  await cutOff.answered()
  expect(cutOff.room.state.value).toBe(liveStates.silent)
})

it('follows the messages in the room, from one broadcast to the next', async () => {
  const { phone, room, answered } = visit(live, live)
  await answered()
  // A count of 0 is ignored, so the 40 from the record stays.
  room.onMessage({ type: talkTypes.came, text: '', num: 0 })
  expect(room.live.value?.views_number).toBe(40)
  room.onMessage({ type: talkTypes.came, text: '', num: 41 })
  room.onMessage({ type: talkTypes.explains, text: '', now_goods: '', bourl: 'pic/two.webm' })
  expect(room.live.value).toMatchObject({ views_number: 41, now_goods: '' })
  expect(phone.scripts.at(-1)?.args[0]).toBe(`${location.origin}/pic/two.webm`)
  room.onMessage({ type: talkTypes.end, text: '结束直播' })
  expect([room.state.value, room.isOnAir.value]).toEqual([liveStates.over, false])
  // The room is no longer on air, so this message starts a load, and the server still reports a
  // broadcast.
  room.onMessage({ type: talkTypes.explains, text: '' })
  await answered()
  expect(room.isOnAir.value).toBe(true)

  // The next broadcast may also follow at once. Its goods and orders belong to another record.
  fakeServer({ 'anchor_user/LiveDetails': { code: 1, msg: '', data: { ...live, id: 6, goods_data: [2, 3] } } })
  // The room is on air, but '2,3' differs from the record's absent `goods_data`, so it loads
  // again.
  room.onMessage({ type: talkTypes.explains, text: '', goods_data: [2, 3] })
  await answered()
  expect(room.live.value?.id).toBe(6)
})
