import { endpoints, refuse, type Call } from '../endpoints.ts'
import { finalPrice, type Goods } from '../goods/catalogue.ts'
import { pageWithin } from '../core/paging.ts'
import { byLikeness } from '../goods/search.ts'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { findPost, postsOn, textOf, type Post } from '../sharing/posts.ts'
import { materialPost } from '../sharing/records.ts'
import { robotShelves } from '../sharing/shelves.ts'
import { accountOf } from './accounts.ts'
import { pickedIn } from './queue.ts'

/* The selection library: posts that the operator has prepared for the robot, on one shelf for each platform. */

const shelves = Object.values(robotShelves)

export function findSelected(office: Office, id: string | number | undefined) {
  const post = findPost(office, id)
  return post && shelves.includes(post.shelf) ? post : undefined
}

export const platformOf = ({ goods }: Post) => goods[0].type

/** A post as the app shows it. `isatt` is 1 if it lies in the cart of the user's account. */
export function selectionRecord(call: Call, post: Post) {
  const account = call.user && accountOf(call.office, call.user)
  const isPicked = account && pickedIn(call.office, account, post.id)
  return { ...materialPost(call, post), type: platformOf(post), isatt: isPicked ? 1 : 0 }
}

const values: Record<string, (goods: Goods) => number> = {
  volume: ({ volume }) => -volume,
  commission_asc: ({ rate }) => rate,
  commission_desc: ({ rate }) => -rate,
  price_asc: finalPrice,
  price_desc: (goods) => -finalPrice(goods),
}

/** A page of posts, in the order that a call asks for. */
function listed(call: Call, posts: Post[]) {
  const value = own(values, call.fields.sort)
  const inOrder = value ? posts.toSorted(({ goods: [one] }, { goods: [other] }) => value(one) - value(other)) : posts
  return pageWithin(inOrder, call.fields, 5, (post) => selectionRecord(call, post))
}

const postsFor = ({ office, fields }: Call, days?: number) => {
  const shelf = own(robotShelves, fields.type)
  return shelf && postsOn(office, shelf, days)
}

/** A search covers so many days, in which all goods of a shelf have had a post. */
const daysSearched = 56

export const selectionLibrary = endpoints({
  'selection/index': (call) => {
    const posts = postsFor(call)
    return posts ? listed(call, posts) : refuse('暂无素材')
  },

  selection: (call) => {
    const about = (post: Post) => `${post.goods[0].title} ${textOf(post)}`
    return listed(call, byLikeness(call.fields.keywords ?? '', postsFor(call, daysSearched) ?? [], about))
  },
})
