/*
 * Runs the composable against a fake server and phone, from a failed first request to the posts
 * that follow once the phone reports a connection.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { createList } from '@/core'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useSubCategories } from './sub-categories'

it('loads sub-categories and posts by itself once there is a connection', async () => {
  const phone = fakePhone()
  let isOnline = false
  const calls = fakeServer({
    shelves: () => (isOnline ? { code: 1, data: [{ id: 4, name: '好物' }] } : undefined),
    posts: { code: 1, data: ['one'] },
  })
  // The scope owns the watchers that the composable sets up, so `stop` at the end can dispose of
  // them.
  const page = effectScope()
  const posts = page.run(() => {
    const posts = createList<string>({ url: 'posts', start: 'call', list: ['sample'] })
    useSubCategories(posts, 'shelves', {}, ({ id }) => ({ cate: id }))
    return posts
  })!
  // The failed request must replace the sample post with an empty list.
  await vi.waitFor(() => expect(posts).toMatchObject({ list: [], datastate: { network: false } }))
  isOnline = true
  phone.tell('online')
  await vi.waitFor(() => expect(posts).toMatchObject({ list: ['one'], datastate: { network: true } }))
  // The array must match in length too, so a second request for posts fails the test.
  expect(calls.filter(({ endpoint }) => endpoint === 'posts')).toMatchObject([{ fields: { cate: '4' } }])
  page.stop()
})
