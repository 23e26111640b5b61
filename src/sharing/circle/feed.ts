import { createList, type ListOptions } from '@/core'
import type { CircleItem } from './item'
import { samples } from './sample'

/** The picture and the text of an empty list of posts. */
export const noPosts = { nodataIcon: '/image/bg/content-none.png', nodataTitle: '暂无素材' }

/** A list of posts, for `<PagedList>` and `<CircleList>`. */
export function createFeed<Post extends CircleItem = CircleItem>(url: string, options: ListOptions<Post> = {}) {
  return createList<Post>({
    url,
    path: 'data',
    pageSize: 5,
    list: samples as Post[],
    datastate: noPosts,
    isCatalogue: true,
    ...options,
  })
}
