/*
 * Lets users post about goods they bought, like such posts and comment on them. `submission` ties
 * each post to one of the user's orders; the endpoints for likes and comments find it again by id
 * and change the stored object in place. Posts and comments are kept in the order they arrive and
 * turned round only in copies for the lists. `record` builds what a caller sees, with the author
 * and the goods looked up anew each time. Importing the module also declares the daily task that
 * rewards a post.
 */
import { userByUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { isWithin, periods } from '../core/periods.ts'
import { declareTasks } from '../core/tasks.ts'
import { isUpload } from '../core/uploads.ts'
import { endpoints, forUser, ok, refuse, tooLong, type Call } from '../endpoints.ts'
import { textsIn } from '../fields.ts'
import type { Picture } from '../goods/catalogue.ts'
import { page } from '../core/paging.ts'
import { card, pictureAddress } from '../goods/records.ts'
import { slice, type Office } from '../office.ts'
import { findOrder, isValid, ordersOf } from '../trade/orders.ts'
import { nextId } from '../trade/state.ts'
import { firstPosts, taobaoGoods } from './first-posts.ts'

interface Comment {
  id: number
  uid: number
  text: string
  /** Seconds. */
  time: number
}

/** A user's post about a purchase. */
export interface Post {
  id: number
  uid: number
  /**
   * The order's `id`, not the number that users type in. `isPosted` compares it to keep to one
   * post for each order.
   */
  order: number
  text: string
  /** For uploaded pictures their address. */
  pictures: (string | Picture)[]
  /** Seconds. */
  time: number
  /** How often its comments were opened. */
  views: number
  /** The uids of the users who like it. */
  likes: number[]
  comments: Comment[]
}

/** All posts, the newest last. */
export const posts = slice('square', firstPosts)

/**
 * Both limits are inclusive and count UTF-16 units, so many emoji count as two. The refusal has
 * the 10 in its own text, which must change together with this.
 */
const shortest = 10
const longest = 2000

const postById = ({ office, fields }: Call) => posts(office).find(({ id }) => id === Number(fields.id))

const isPosted = (office: Office, id: number) => posts(office).some(({ order }) => order === id)

const hasPostedToday = ({ uid }: User, office: Office) =>
  posts(office).some((post) => post.uid === uid && isWithin(post.time, periods(office).today))

declareTasks({
  sunburn: {
    name: '晒单',
    intro: '晒晒买到的好东西',
    icon: 'camera-with-flash',
    score: 20,
    count: 1,
    isDone: hasPostedToday,
  },
})

/** The goods of an order; `null` if they aren't from Taobao, because the app would open them there. */
function goodsOf(call: Call, id: number) {
  const order = findOrder(call.office, id)
  const goods = order && taobaoGoods(order)
  return goods ? card(call, goods) : null
}

function author({ office, siteUrl }: Call, uid: number) {
  // An unknown uid still gets a name and an empty avatar, so its posts and comments can stay in
  // the lists.
  const user = userByUid(office, uid)
  return { username: user?.username ?? '已注销用户', avatar: absolute(siteUrl, user?.avatar ?? '') }
}

/**
 * `fabulous` carries the views, and `praise` says whether the caller likes the post, not how many
 * users do.
 */
function record(call: Call, { id, uid, order, text, pictures, time, views, likes }: Post) {
  const { username, avatar } = author(call, uid)
  return {
    id,
    username,
    user_img: avatar,
    create_time: time,
    content: text,
    image: pictures.map((picture) => (typeof picture === 'string' ? picture : pictureAddress(call, picture))),
    fabulous: views,
    praise: call.user && likes.includes(call.user.uid) ? 1 : 0,
    goods: goodsOf(call, order),
  }
}

/** The square, where users post about their purchases. */
export const square = endpoints({
  'sun_burn/index': (call) => page(posts(call.office).toReversed(), call.fields, 10, (post) => record(call, post)),

  'sun_burn/submission': forUser(({ office, user, fields }) => {
    const { order: number = '', content = '' } = fields
    const images = textsIn(fields, 'image')
    if (content.length < shortest) return refuse('评论少于10个字')
    if (content.length > longest) return tooLong
    if (images.length > 3 || !images.every(isUpload)) return refuse('请重新上传图片')

    const named = ordersOf(office, user).filter((order) => [order.number, order.part].includes(number.trim()))
    const bought = named.filter((order) => order.state !== 'open' && isValid(order))
    if (!bought.length) return refuse('订单不存在，请核对订单号')
    // If a number stands for several orders, each repeated submission takes the next one without a
    // post, and the refusal comes only when all of them have one.
    const order = bought.find(({ id }) => !isPosted(office, id))
    if (!order) return refuse('该订单已经晒过了')

    const all = posts(office)
    const time = office.seconds()
    // Made anew for each call, or posts would share the same arrays of likes and comments.
    const start = { views: 0, likes: [], comments: [] }
    all.push({ id: nextId(all), uid: user.uid, order: order.id, text: content, pictures: images, time, ...start })
    return ok('', '发布成功')
  }),

  /** Guests don't get 401 here, because the app would leave the square for the login. */
  'sun_burn/praiseRecord'(call) {
    const post = postById(call)
    // A guest, an unknown post and a second like share one refusal. The check also keeps `likes`
    // free of duplicates.
    if (!call.user || !post || post.likes.includes(call.user.uid)) return refuse('已点赞')
    post.likes.push(call.user.uid)
    return ok('', '点赞成功')
  },

  'sun_burn/leaving'(call) {
    const post = postById(call)
    if (!post) return refuse('晒单不存在')
    // Only the first page counts as a view, so reading on through older comments adds none.
    if (Number(call.fields.page ?? 1) === 1) post.views++
    return page(post.comments.toReversed(), call.fields, 10, ({ id, uid, text, time }) => ({
      id,
      ...author(call, uid),
      create_time: time,
      content: text,
    }))
  },

  'sun_burn/addLeaving': forUser((call) => {
    const { office, user, fields } = call
    const { content = '' } = fields
    const post = postById(call)
    if (!post) return refuse('晒单不存在')
    if (content.length < shortest) return refuse('评论少于10个字')
    if (content.length > longest) return tooLong
    const { comments } = post
    comments.push({ id: nextId(comments), uid: user.uid, text: content, time: office.seconds() })
    return ok('', '发布成功')
  }),
})
