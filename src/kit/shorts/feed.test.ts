/*
 * Runs the feed against a fake server and a fake phone, which records the toasts. Creating a feed
 * may already load a page, so each test swipes with turn and then waits for the answer to show in
 * the list, the index or the toasts. The recorded requests show which pages were asked for.
 */
import { expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useFeed, type FeedSource } from './feed'

interface Video {
  id: number
}

const videos = (from: number, count: number): Video[] =>
  Array.from({ length: count }, (_, index) => ({ id: from + index }))

const ids = (list: Video[]) => list.map(({ id }) => id)

/** The server's list has six videos a page, and ends after the third page. */
function start(from: Partial<FeedSource<Video>>, lost: string[] = []) {
  const phone = fakePhone()
  const calls = fakeServer({
    videos: ({ page }) => {
      // Emptying the array loses just one answer, so the next request for that page succeeds.
      if (lost.includes(page)) return void lost.splice(0)
      const number = Number(page)
      return number > 3 ? { code: 0, msg: '没有更多了', data: '' } : { code: 1, data: videos(number * 6 - 5, 6) }
    },
  })
  return {
    phone,
    lost,
    feed: useFeed<Video>({ url: 'videos', fields: {}, id: ({ id }) => id, ...from }),
    pages: () => calls.map(({ fields }) => fields.page),
  }
}

it('goes on where its opener stood, without showing a video twice', async () => {
  // Page 1 brings only videos 1 to 6 again, so the feed asks for page 2 by itself.
  const { feed, pages } = start({ list: videos(1, 6), index: 4, page: 1 })
  feed.turn(1)
  await vi.waitFor(() => expect(ids(feed.list)).toEqual(ids(videos(1, 12))))
  expect([pages(), feed.index]).toEqual([['1', '2'], 5])
})

it('goes on from its last video as soon as the next page has come, and returns to it if the page gets lost', async () => {
  // Without a page number, a feed with videos starts at page 2.
  const { feed, phone, pages } = start({ list: videos(1, 6), index: 5 }, ['2'])
  feed.turn(1)
  feed.turn(1)
  await vi.waitFor(() => expect(feed.index).toBe(5))
  expect(phone.toasts).toEqual(['网络不给力，请稍后重试'])
  feed.turn(1)
  await vi.waitFor(() => expect(feed.list.length).toBe(12))
  expect([feed.index, pages()]).toEqual([6, ['2', '2']])
})

it('tells where it begins and ends, and starts the video there anew', async () => {
  // With no videos given, loading starts one page earlier, at page 3.
  const { feed, phone } = start({ page: 4 })
  await vi.waitFor(() => expect(feed.loadState).toBe('known'))
  feed.turn(-1)
  expect([feed.index, feed.round, phone.toasts]).toEqual([0, 1, ['到顶了']])
  for (let turns = 0; turns < 5; turns++) feed.turn(1)
  await vi.waitFor(() => {
    feed.turn(1)
    expect(phone.toasts).toContain('没有更多了')
  })
  expect(feed.index).toBe(5)
})
