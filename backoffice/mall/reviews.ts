import { absolute, avatarAddress } from '../core/addresses.ts'
import { isUpload, letGo } from '../core/uploads.ts'
import { endpoints, forUser, ok, refuse, tooLong } from '../endpoints.ts'
import { textsIn } from '../fields.ts'
import { aboutParcels, commentsAbout, writtenAt, type Comment } from '../goods/comments.ts'
import { endsWithAccount } from '../accounts/closing.ts'
import { masked } from '../accounts/users.ts'
import { pageWithin } from '../core/paging.ts'
import { pictureAddress, type Reader } from '../goods/records.ts'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { noteReview } from '../trade/orders.ts'
import { nextId } from '../trade/state.ts'
import { asOpened, findAnyGoods } from '../wares/shelves.ts'
import { valuesIn, type MallGoods, type ShopLetter } from '../wares/goods.ts'
import { awaitsReview, boughtOrder } from './order-access.ts'
import { praiseOf } from './tables/praise.ts'

/** A buyer's review of some goods. */
export interface Review {
  id: number
  letter: string
  goodsId: string
  order: number
  uid: number
  /** The name that others may read. */
  username: string
  avatar: string
  choice: string
  /** 1 bad, 3 medium, 5 good. */
  grade: number
  text: string
  pictures: string[]
  /** Seconds. */
  time: number
}

/** A merchant's answer to a review. */
interface Answer {
  /** The id of the review. */
  review: number
  text: string
  /** A copy of an invented review. The next release may have other ones. */
  to?: Comment
}

type GoodsKey = Pick<MallGoods, 'letter' | 'id'>

const keyOf = ({ letter, id }: GoodsKey) => letter + id

interface Reviews {
  all: Review[]
  /** By the key of the goods. */
  answers: Partial<Record<string, Answer[]>>
  /** How earlier releases kept answers: only texts, by goods and review. */
  replies?: Record<string, string>
}

const reviews = slice('reviews', (): Reviews => ({ all: [], answers: {} }), {
  upgrade(kept) {
    for (const [key, text] of Object.entries(kept.replies ?? {})) {
      const [goods, review] = key.split('_')
      addAnswer(kept, { letter: goods[0] as ShopLetter, id: goods.slice(1) }, Number(review), text)
    }
    delete kept.replies
  },
})

function addAnswer({ answers }: Reviews, goods: GoodsKey, review: number, text: string) {
  const others = answers[keyOf(goods)] ?? []
  answers[keyOf(goods)] = [...others, { review, text, to: opinionsOf(goods).get(review) }]
}

export const answer = (office: Office, goods: GoodsKey, review: number, text: string) =>
  addAnswer(reviews(office), goods, review, text)

const stranger = avatarAddress('deer', 20)

/** When a member closes the account, their signed reviews become anonymous. */
endsWithAccount((office, { uid, username }) => {
  const own = reviews(office).all.filter((review) => review.uid === uid)
  letGo(office, ...own.map(({ avatar }) => avatar))
  for (const review of own) Object.assign(review, { username: masked(username), avatar: stranger })
})

/** The invented reviews from before the first day. Their ids are negative. */
function opinionsOf(goods: GoodsKey): Map<number, Comment> {
  const first = asOpened(goods)
  if (!first) return new Map()
  const { letter, id, pictures, sort, groups, categories } = first
  const praise = letter === 'O' ? praiseOf(categories[0]) : { ...sort?.category.praise, ...aboutParcels }
  const comments = commentsAbout(`${letter} ${id}`, { praise, variants: groups[0]?.slice(1) ?? [], pictures })
  return new Map(comments.map((comment, index) => [-1 - index, comment]))
}

/** The reviews of some goods, the newest first. */
export function reviewsOf(reader: Reader & { office: Office }, goods: GoodsKey) {
  const { office, siteUrl } = reader
  const answers = reviews(office).answers[keyOf(goods)] ?? []
  const written = reviews(office)
    .all.filter((review) => review.letter === goods.letter && review.goodsId === goods.id)
    .map((review) => ({
      id: review.id,
      u_img: absolute(siteUrl, review.avatar),
      username: review.username,
      attr: valuesIn(review.choice),
      create_time: review.time,
      comment: review.text,
      image: review.pictures,
      grade: review.grade,
    }))

  const opinions = opinionsOf(goods)
  for (const { review, to } of answers) if (to) opinions.set(review, to)
  const older = [...opinions].map(([id, comment]) => ({
    id,
    u_img: pictureAddress(reader, comment.avatar),
    username: comment.username,
    attr: comment.variant,
    create_time: writtenAt(office, comment),
    comment: comment.content,
    image: comment.pictures.map((picture) => pictureAddress(reader, picture)),
    grade: 5,
  }))
  return [...written, ...older]
    .sort((one, other) => other.create_time - one.create_time)
    .map((review) => ({ ...review, deep: answers.find((one) => one.review === review.id)?.text ?? '' }))
}

type Filter = (review: { grade: number; image: string[] }) => boolean

const isGood: Filter = ({ grade }) => grade > 3
const isPoor: Filter = ({ grade }) => grade < 3
const hasPictures: Filter = ({ image }) => image.length > 0

/** The filters for lists of reviews, by the names that the screens use. Without one all are listed. */
export const reviewFilters: Record<string, Filter> = {
  good: isGood,
  poor: isPoor,
  figure: hasPictures,
  nice: isGood,
  low: isPoor,
  img: hasPictures,
}

const [shortest, longest] = [10, 500]

export const reviewing = endpoints({
  'o2o_mall_comment/index': forUser((call) => {
    const { office, user, fields } = call
    const { comment = '', grade, is_name, orderid } = fields
    const order = boughtOrder(call, orderid)
    if (!order || !awaitsReview(office, order)) return refuse('该订单不能评价')
    if (comment.trim().length < shortest) return refuse(`请输入${shortest}个字以上的评论`)
    if (comment.length > longest) return tooLong

    const { all } = reviews(office)
    noteReview(office, order)
    all.push({
      id: nextId(all),
      letter: order.source,
      goodsId: order.goodsId,
      order: order.id,
      uid: user.uid,
      username: is_name === '0' ? user.username : masked(user.username),
      avatar: is_name === '0' ? user.avatar : stranger,
      choice: order.choice,
      grade: ['1', '3', '5'].includes(grade) ? Number(grade) : 5,
      text: comment,
      pictures: textsIn(fields, 'image').filter(isUpload).slice(0, 9),
      time: office.seconds(),
    })
    return ok('', '发布成功')
  }),

  'o2o_evaluate/index'(call) {
    const { goodsid, shoptype, type = '' } = call.fields
    const goods = findAnyGoods(call.office, shoptype === 'o2o' ? 'O' : 'Z', goodsid)
    const found = goods ? reviewsOf(call, goods).filter(own(reviewFilters, type) ?? (() => true)) : []
    return pageWithin(found, call.fields, 10, (review) => review, 'comment')
  },
})
