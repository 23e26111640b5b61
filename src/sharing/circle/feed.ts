import { createList, type ListOptions } from '@/core'
import { on } from '@/engine/page'
import type { CircleItem } from './item'
import { samples } from './sample'

/** What an empty list of posts says. */
export const noPosts = { nodataIcon: '/image/bg/content-none.png', nodataTitle: '暂无素材' }

/** A list of posts, for `<PagedList>` and `<CircleList>`. */
export function createFeed<Post extends CircleItem = CircleItem>(url: string, options: ListOptions<Post> = {}) {
  const posts = createList<Post>({
    ...{ url, path: 'data', pageSize: 5, list: samples as Post[], datastate: noPosts },
    ...options,
  })
  // The codes and links that posts have by then are those of the user before.
  on('loginOutSuccessEvent', () => posts.page > 0 && void posts.restart())
  return posts
}
