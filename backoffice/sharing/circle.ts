import { endpoints, forUser, ok, refuse, type Call } from '../endpoints.ts'
import { pageWithin } from '../core/paging.ts'
import { byLikeness } from '../goods/search.ts'
import { plant, plantedBy, uproot } from './plants.ts'
import { findPost, postsOn, textOf, type Post } from './posts.ts'
import { postRecord } from './records.ts'
import { circles } from './shelves.ts'

const perPage = 5

const listed = (call: Call, posts: Post[]) => pageWithin(posts, call.fields, perPage, (post) => postRecord(call, post))

const nameRecord = ({ id, name }: { id: number; name: string }) => ({ id, name })

const circleOf = (type: string) => circles.find(({ id }) => String(id) === type)

/** The posts that a search finds, with one post for each goods. */
function searchedPosts({ office, fields }: Call): Post[] {
  const posts = circles.flatMap(({ shelves }) => shelves).flatMap((shelf) => postsOn(office, shelf))
  const once = [...new Map(posts.map((post) => [post.goods[0], post])).values()]
  return byLikeness(fields.keywords ?? '', once, (post) => `${post.goods[0].title} ${textOf(post)}`)
}

export const materialCircle = endpoints({
  'friend_circle_new/getCate': ({ fields }) =>
    ok(fields.type ? (circleOf(fields.type)?.shelves ?? []).map(nameRecord) : circles.map(nameRecord)),

  'friend_circle_new/index': (call) => {
    const shelves = circleOf(call.fields.type)?.shelves ?? []
    const shelf = shelves.find(({ id }) => String(id) === call.fields.cate) ?? shelves[0]
    return shelf ? listed(call, postsOn(call.office, shelf)) : refuse('暂无素材')
  },

  friend_circle_new: (call) => listed(call, searchedPosts(call)),

  'friend_circle_new/recommend': forUser((call) => listed(call, plantedBy(call.office, call.user))),

  'friend_circle_new/circleCollection': forUser(({ office, user, fields }) => {
    const post = findPost(office, fields.id)
    if (!post) return refuse('该素材已下架')
    plant(office, user, post)
    return ok('', '种草成功')
  }),

  'friend_circle_new/delCollection': forUser(({ office, user, fields }) => {
    uproot(office, user, Number(fields.id))
    return ok('', '已取消种草')
  }),
})
