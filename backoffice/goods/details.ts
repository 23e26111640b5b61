/*
 * Answers the requests about a single item: its details, comments, related goods and buying links.
 * Each endpoint finds the goods from the request's fields, refuses if there are none, and
 * otherwise builds the reply from the helpers above it. The details extend the same card that
 * lists show, which keeps both views equal. Times, link addresses and the favourite mark depend on
 * the call, so replies are put together anew each time.
 */
import { dayAfter, dayAt } from '../core/calendar.ts'
import { endpoints, forUser, ok, refuse, type Call } from '../endpoints.ts'
import { yuan } from '../money.ts'
import { findGoods, goodsNamed, goodsOn, type Goods } from './catalogue.ts'
import { commentsOn, tagsOf, writtenAt, type Comment } from './comments.ts'
import { isFavorite } from './favorites.ts'
import { goodsLink, shopLink } from './links.ts'
import { isPddAuthorised } from './platform-users.ts'
import type { Platform } from './platforms.ts'
import { card, notFound, pictureAddress, type Reader } from './records.ts'
import { sheetAddress, sheetNames } from './sheets.ts'
import { trendOf } from './trend.ts'
import { videoAddress } from './videos.ts'

/**
 * The length of a coupon period in days, and so also the number of different starting days.
 */
const couponDays = 14

/** When the coupon can be used. The next one follows when it has ended. */
function couponPeriod(now: number, { coupon, volume }: Goods) {
  // Spreading the empty object adds no times to the record.
  if (!coupon) return {}
  const today = dayAt(now)
  // The remainder is the number of days since the period began, from 0 to 13. If day number and
  // volume add up to 20,000, it is 8, so the coupon began 8 days ago. Tomorrow it is 9, which
  // gives the same start. The volume shifts the cycle, so that coupons don't all change on one
  // day.
  const start = dayAfter(today, -((today.number + volume) % couponDays))
  // The end lies just before the next period's start, so two periods never overlap.
  return { start_time: start.at(0), end_time: dayAfter(start, couponDays).at(0) - 1 }
}

/** The pictures below the details: the seller's sheets and the last picture of the goods. */
const detailPictures = (reader: Reader, goods: Goods) => [
  ...sheetNames.map((name) => sheetAddress(reader, goods, name)),
  pictureAddress(reader, goods.pictures.at(-1)!),
]

function details(call: Call, goods: Goods) {
  const { office, user } = call
  // The trend comes from the same office as the clock below, and its last price must equal the
  // card's discount price.
  const { dates, prices } = trendOf(office, goods)
  const { described, service, delivery } = goods.shop.scores
  const pictures = detailPictures(call, goods)
  // The card is spread first, so fields below it win if they have the same name. For platforms
  // other than suning the last spread gets `false` and adds nothing.
  return {
    ...card(call, goods),
    // The app puts the card's own picture before these.
    images: goods.pictures.slice(1).map((picture) => pictureAddress(call, picture)),
    ...couponPeriod(office.seconds(), goods),
    shopLogo: pictureAddress(call, goods.shop.logo),
    dsrScore: described,
    serviceScore: service,
    shipScore: delivery,
    video: goods.hasVideo ? videoAddress(call, goods) : '',
    detail_img: goods.type === 'mgj' ? pictures.map((path) => ({ path })) : pictures,
    price_trend: { dates, prices: prices.map(yuan) },
    is_bijia: goods.compared ? 1 : 0,
    isFavorite: isFavorite(office, user, goods.letter, goods.id) ? 1 : 0,
    ...(goods.type === 'suning' && {
      goods_url: goodsLink(call, goods, user),
      coupon_url: goodsLink(call, goods, user),
    }),
  }
}

const commentRecord = (call: Call, comment: Comment) => ({
  avatar: pictureAddress(call, comment.avatar),
  username: comment.username,
  content: comment.content,
  images: comment.pictures.map((picture) => pictureAddress(call, picture)),
  time: writtenAt(call.office, comment),
  attr: comment.variant,
})

/** Other goods of the same subcategory, those of the same kind first. */
const similar = (goods: Goods) => {
  // The goods themselves are left out by identity, so the argument must be the catalogue's own
  // object and not a copy.
  const others = goodsOn(goods.type).filter((other) => other !== goods && other.subcategory === goods.subcategory)
  // Both filters keep the order of goodsOn within their group.
  return [...others.filter(({ kind }) => kind === goods.kind), ...others.filter(({ kind }) => kind !== goods.kind)]
}

/** The hottest goods of other kinds in the same category. */
const alsoLiked = (goods: Goods) =>
  goodsOn(goods.type).filter((other) => other.category === goods.category && other.kind !== goods.kind)

/** For these platforms the app expects a record with the link in it. */
const linkRecords: Partial<Record<Platform, (call: Call, link: string) => unknown>> = {
  // The app also learns here whether the user has authorised Pinduoduo, as 1 or 0.
  pdd: ({ office, user }, link) => ({ mobile_short_url: link, authorization: isPddAuthorised(office, user) ? 1 : 0 }),
  vip: (_, link) => ({ noEvokeUrl: link }),
}

export const goodsDetails = endpoints({
  'goods_details/index'(call) {
    const goods = goodsNamed(call.fields)
    if (!goods) return notFound()
    // The list is cut before the cards are made, so at most 20 are built.
    return ok({
      goods: details(call, goods),
      like: alsoLiked(goods)
        .slice(0, 20)
        .map((other) => card(call, other)),
    })
  },

  'goods_details/getCommentList'(call) {
    const goods = goodsNamed(call.fields)
    // Unknown goods and goods without comments end in the same refusal.
    const comments = goods ? commentsOn(goods) : []
    if (!comments.length) return refuse('该商品暂无评论')
    return ok({
      total: comments.length,
      cate: tagsOf(comments),
      comment: comments.map((one) => commentRecord(call, one)),
    })
  },

  'goods_details/getGoodslikes'(call) {
    const goods = goodsNamed(call.fields)
    return goods
      ? ok(
          similar(goods)
            .slice(0, 10)
            .map((other) => card(call, other)),
        )
      : notFound()
  },

  'goods_details/goodsJdInfo'(call) {
    // The platform is fixed here, so only the id is read from the request.
    const goods = findGoods('jd', call.fields.goodsid)
    return goods ? ok(detailPictures(call, goods)) : notFound()
  },

  'goods_details/getBuyLink': forUser((call) => {
    // The link names the user who earns by the purchase, which is why this endpoint is wrapped in
    // forUser.
    const goods = goodsNamed(call.fields)
    if (!goods) return notFound()
    const link = goodsLink(call, goods, call.user)
    // Platforms without an entry in linkRecords, such as tb, get the bare link.
    return ok(linkRecords[goods.type]?.(call, link) ?? link)
  }),

  'goods_details/getShopLink': (call) => ok({ shopLinks: shopLink(call, call.fields.shopid ?? '', call.user) }),
})
