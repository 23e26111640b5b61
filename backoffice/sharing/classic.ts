import { absolute } from '../core/addresses.ts'
import { lastDays, type Day } from '../core/calendar.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { findGoods } from '../goods/catalogue.ts'
import { pageWithin } from '../core/paging.ts'
import type { Platform } from '../goods/platforms.ts'
import { dice } from '../core/random.ts'
import { card, notFound, pictureAddress } from '../goods/records.ts'
import { posterAddress } from '../goods/share.ts'
import { coded } from './codes.ts'
import { codePlace, comment } from './copywriting.ts'
import { isNear } from './feasts.ts'
import { marketingShelves, type MarketingShelf } from './marketing.ts'
import { postsOn, textOf, type Post } from './posts.ts'
import { classicShelves } from './shelves.ts'

/** The app knows the tabs by their positions: the first has goods, the third is the business school. */
const tabs = ['单品推荐', '营销素材', '商学院', '节日海报']

/** 0: posts are written by the operator's people, and name their goods in a field of their own. */
const byHand = 0

/** The numbers of the platforms in these posts. */
const numbers: Partial<Record<Platform, number>> = { tb: 4, pdd: 5, jd: 6 }

const lines = (text: string) => text.replaceAll('\n', '<br>')

function goodsPost(call: Call, post: Post) {
  const [goods] = post.goods
  const roll = dice(`classic ${post.id}`)
  const { title, discount_price, coupon_price, commission } = card(call, goods)
  return {
    id: post.id,
    pid: numbers[goods.type],
    goodsid: goods.id,
    type: goods.type,
    copywriting: lines(textOf(post)),
    comment: [
      ...(goods.type === 'tb' ? [comment(goods, roll)] : []),
      `${goods.kind.name}就选这款，${goods.boasts[0]}又好用 ${codePlace}`,
    ],
    create_time: post.time,
    img: goods.pictures.map((picture) => pictureAddress(call, picture)),
    title,
    discount_price,
    coupon: coupon_price,
    commission,
  }
}

/** The posts that appear on a day: the next one of the shelf, or greetings for a feast that is near. */
const postsOf = (day: Day, { posts }: MarketingShelf) =>
  posts[0].feast ? posts.filter(({ feast }) => feast && isNear(day, feast)) : [posts[day.number % posts.length]]

const year = 385

function marketingPosts({ office, siteUrl }: Call, shelf: MarketingShelf) {
  const { id, posts } = shelf
  return lastDays(office, posts[0].feast ? year : posts.length + 1)
    .flatMap((day) => postsOf(day, shelf).map((post) => ({ ...post, day, time: day.at(7.5) })))
    .filter(({ time }) => time <= office.seconds())
    .slice(0, posts.length)
    .map(({ day, time, text, pictures }) => ({
      id: day.number * 100 + id,
      copywriting: text.join('<br>'),
      comment: [],
      create_time: time,
      img: pictures.map((picture) => absolute(siteUrl, picture)),
    }))
}

const marketing = Object.values(marketingShelves).flat()

/** Finds goods by id alone: these calls don't name the platform. */
const goodsOf = (id: string | undefined) => findGoods('tb', id) ?? findGoods('jd', id) ?? findGoods('pdd', id)

export const classicCircle = endpoints({
  'friend_circle/cateOne': () => ok(tabs.map((name) => ({ name }))),

  'friend_circle/cateTwo': ({ fields }) => {
    const shelves = fields.id === '1' ? classicShelves : (marketingShelves[Number(fields.id)] ?? [])
    return ok(shelves.map(({ id, name }) => ({ id, name, sharesite: byHand })))
  },

  'friend_circle/index': (call) => {
    const isAsked = ({ id }: { id: number }) => String(id) === call.fields.cid
    const shelf = classicShelves.find(isAsked)
    if (shelf) return pageWithin(postsOn(call.office, shelf), call.fields, 5, (post) => goodsPost(call, post))
    const posters = marketing.find(isAsked)
    return posters ? pageWithin(marketingPosts(call, posters), call.fields, 5, (post) => post) : refuse('暂无素材')
  },

  'friend_circle/getImage': (call) => {
    const goods = goodsOf(call.fields.goodsid)
    return goods ? ok({ url: posterAddress(call, goods, call.user) }) : notFound()
  },

  'friend_circle/taoKeys': (call) => coded(call, goodsOf(call.fields.id)),
})
