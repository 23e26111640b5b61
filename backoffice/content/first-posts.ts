import { allUsers, officialUid, userByUid, type User } from '../accounts/users.ts'
import { hour } from '../core/calendar.ts'
import { findGoods } from '../goods/catalogue.ts'
import { aboutParcels, commentsAbout } from '../goods/comments.ts'
import { dice, type Dice } from '../core/random.ts'
import type { Office } from '../office.ts'
import { isValid } from '../trade/orders.ts'
import { trade, type Order } from '../trade/state.ts'
import type { Post } from './square.ts'

export const commentTexts = [
  '看着真不错，我也正想买一个，谢谢分享！',
  '同款已经用了半个月，和你说的一样，很满意。',
  '请问从下单到收到货一共用了几天？',
  '价格比我上次买的时候还低，赶紧去领券了。',
  '照片拍得真好看，被你种草了，晚上就下单。',
  '我家也买了这个，刚开始还担心质量，用下来完全没有问题。建议先领券再下单，返利也很快就到账了，下次活动我还会再囤两件。',
]

/** The goods of an order on Taobao; `undefined` for orders elsewhere. */
export function taobaoGoods({ source, goodsId }: Order) {
  const goods = findGoods('tb', goodsId)
  return goods?.letter === source ? goods : undefined
}

/** Invents a post about an order on Taobao. `undefined` for orders elsewhere. */
export function shownOf(order: Order): Pick<Post, 'uid' | 'order' | 'text' | 'pictures'> | undefined {
  const goods = taobaoGoods(order)
  if (!goods) return
  const { pictures, category, kind } = goods
  const [praise] = commentsAbout(`post ${order.number}`, {
    praise: { ...category.praise, ...aboutParcels },
    variants: kind.variants,
    pictures,
  }).filter(({ content }) => content.length >= 10)
  return praise && { uid: order.uid, order: order.id, text: praise.content, pictures: praise.pictures.slice(0, 3) }
}

function postAbout(office: Office, order: Order, readers: User[], roll: Dice): Omit<Post, 'id'> | undefined {
  const received = order.since.received ?? order.since.done
  const shown = received && shownOf(order)
  if (!shown) return
  const time = received + roll.between(2, 40) * hour
  const now = office.seconds()
  if (time > now) return
  const others = readers.filter(({ uid, joined }) => uid !== order.uid && joined < time)
  const likes = roll.some(others, roll.between(0, 12)).map(({ uid }) => uid)
  const comments = roll
    .some(commentTexts, roll.between(0, 4))
    .map((text, index) => ({ id: index + 1, uid: roll.pick(others).uid, text, time: time + (index * 5 + 1) * hour }))
    .filter((comment) => comment.time < now)
  return {
    ...shown,
    time,
    views: likes.length * 3 + comments.length * 2,
    likes,
    comments,
  }
}

const most = 40

/** The posts with which an office opens, the newest last. */
export function firstPosts(office: Office): Post[] {
  const roll = dice('square')
  const readers = allUsers(office).filter(({ uid }) => uid !== officialUid)
  return trade(office)
    .orders.filter((order) => isValid(order) && !userByUid(office, order.uid)?.mobile)
    .filter(() => roll.chance(0.4))
    .flatMap((order) => postAbout(office, order, readers, roll) ?? [])
    .sort((one, other) => one.time - other.time)
    .slice(-most)
    .map((post, index) => ({ id: index + 1, ...post }))
}
