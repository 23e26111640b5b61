import { absolute, avatarAddress } from '../core/addresses.ts'
import { isUpload } from '../core/uploads.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { textsIn } from '../fields.ts'
import { aboutParcels, commentsAbout, writtenAt } from '../goods/comments.ts'
import { masked } from '../accounts/users.ts'
import { pageWithin } from '../core/paging.ts'
import { pictureAddress, type Reader } from '../goods/records.ts'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { noteReview } from '../trade/orders.ts'
import { nextId } from '../trade/state.ts'
import { asOpened, findMallGoods } from '../wares/shelves.ts'
import { valuesIn, type MallGoods } from '../wares/goods.ts'
import { awaitsReview, boughtOrder } from './order-access.ts'
import { praiseOf } from './tables/praise.ts'

/** What a buyer wrote about goods. */
export interface Review {
  id: number
  letter: string
  goodsId: string
  order: number
  uid: number
  /** The name as others may read it. */
  username: string
  avatar: string
  choice: string
  /** 1 bad, 3 middling, 5 good. */
  grade: number
  text: string
  pictures: string[]
  /** Seconds. */
  time: number
}

const reviews = slice('reviews', () => ({
  all: [] as Review[],
  /** What merchants answered, by goods and review. */
  replies: {} as Partial<Record<string, string>>,
}))

const replyTo = ({ letter, id }: Pick<MallGoods, 'letter' | 'id'>, review: number) => `${letter}${id}_${review}`

export function reply(office: Office, goods: MallGoods, review: number, text: string) {
  reviews(office).replies[replyTo(goods, review)] = text
}

/** What people wrote before the office opened. */
function opinionsOf(goods: Pick<MallGoods, 'letter' | 'id'>) {
  const first = asOpened(goods)
  if (!first) return []
  const { letter, id, pictures, sort, groups, categories } = first
  const praise = sort ? { ...sort.category.praise, ...aboutParcels } : praiseOf(categories[0])
  return commentsAbout(`${letter} ${id}`, { praise, variants: groups[0]?.slice(1) ?? [], pictures })
}

/** The reviews of goods as the app reads them, the newest first. */
export function reviewsOf(reader: Reader & { office: Office }, { letter, id }: Pick<MallGoods, 'letter' | 'id'>) {
  const { office, siteUrl } = reader
  const written = reviews(office)
    .all.filter((review) => review.letter === letter && review.goodsId === id)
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

  const older = opinionsOf({ letter, id }).map((comment, place) => ({
    id: -1 - place,
    u_img: pictureAddress(reader, comment.avatar),
    username: comment.username,
    attr: comment.variant,
    create_time: writtenAt(office, comment),
    comment: comment.content,
    image: comment.pictures.map((picture) => pictureAddress(reader, picture)),
    grade: 5,
  }))
  const { replies } = reviews(office)
  return [...written, ...older]
    .sort((one, other) => other.create_time - one.create_time)
    .map((review) => ({ ...review, deep: replies[replyTo({ letter, id }, review.id)] ?? '' }))
}

type Filter = (review: { grade: number; image: string[] }) => boolean

const isGood: Filter = ({ grade }) => grade > 3
const isPoor: Filter = ({ grade }) => grade < 3
const hasPictures: Filter = ({ image }) => image.length > 0

/** The filters of lists of reviews, under the names of both screens that have them; without one there are all. */
export const reviewFilters: Record<string, Filter> = {
  good: isGood,
  poor: isPoor,
  figure: hasPictures,
  nice: isGood,
  low: isPoor,
  img: hasPictures,
}

const shortest = 10

export const reviewing = endpoints({
  'o2o_mall_comment/index': forUser((call) => {
    const { office, user, fields } = call
    const { comment = '', grade, is_name, orderid } = fields
    const order = boughtOrder(call, orderid)
    if (!order || !awaitsReview(office, order)) return refuse('该订单不能评价')
    if (comment.trim().length < shortest) return refuse(`请输入${shortest}个字以上的评论`)

    const { all } = reviews(office)
    noteReview(office, order)
    all.push({
      id: nextId(all),
      letter: order.source,
      goodsId: order.goodsId,
      order: order.id,
      uid: user.uid,
      username: is_name === '0' ? user.username : masked(user.username),
      avatar: is_name === '0' ? user.avatar : avatarAddress('deer', 20),
      choice: order.choice,
      grade: ['1', '3', '5'].includes(grade) ? Number(grade) : 5,
      text: comment.slice(0, 500),
      pictures: textsIn(fields, 'image').filter(isUpload).slice(0, 9),
      time: office.seconds(),
    })
    return ok('', '发布成功')
  }),

  'o2o_evaluate/index'(call) {
    const { goodsid, shoptype, type = '' } = call.fields
    const goods = findMallGoods(call.office, shoptype === 'o2o' ? 'O' : 'Z', goodsid)
    const found = goods ? reviewsOf(call, goods).filter(own(reviewFilters, type) ?? (() => true)) : []
    return pageWithin(found, call.fields, 10, (review) => review, 'comment')
  },
})
