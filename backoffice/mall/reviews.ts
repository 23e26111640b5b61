import type { User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { commentsAbout } from '../goods/comments.ts'
import { pictureAddress, type Reader } from '../goods/records.ts'
import { slice, type Office } from '../office.ts'
import { nextId } from '../trade/state.ts'
import type { MallGoods } from './goods.ts'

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

const reviews = slice('reviews', () => ({ all: [] as Review[] }))

const day = 86_400

const aboutLocalShops = {
  味道好: ['味道很正，分量也足，下次带朋友来。', '现做的，等了十分钟，值得。'],
  环境好: ['店里干净，座位宽敞，聊天很舒服。', '装修有心思，灯光好看。'],
  服务热情: ['店员很热情，核销也快，一点不麻烦。', '问什么都耐心答，体验很好。'],
}

/** The reviews of goods as the app reads them, the newest first. */
export function reviewsOf(reader: Reader & { office: Office }, { letter, id, pictures, sort, groups }: MallGoods) {
  const { office, siteUrl } = reader
  const written = reviews(office)
    .all.filter((review) => review.letter === letter && review.goodsId === id)
    .map((review) => ({
      id: review.id,
      u_img: absolute(siteUrl, review.avatar),
      username: review.username,
      attr: review.choice,
      create_time: review.time,
      comment: review.text,
      image: review.pictures,
      grade: review.grade,
    }))
    .reverse()

  const today = Math.floor(office.seconds() / day)
  const praised = { praise: sort?.category.praise ?? aboutLocalShops, variants: groups[0]?.slice(1) ?? [], pictures }
  const older = commentsAbout(`${letter} ${id}`, praised).map((comment, place) => ({
    id: -1 - place,
    u_img: pictureAddress(reader, comment.avatar),
    username: comment.username,
    attr: comment.variant,
    create_time: (today - comment.daysAgo) * day,
    comment: comment.content,
    image: comment.pictures.map((picture) => pictureAddress(reader, picture)),
    grade: 5,
  }))
  return [...written, ...older]
}

export function addReview(office: Office, user: User, review: Omit<Review, 'id' | 'uid' | 'time'>) {
  const { all } = reviews(office)
  all.push({ ...review, id: nextId(all), uid: user.uid, time: office.seconds() })
}
