import { addressOf, addressRecord, fullAddress } from '../accounts/address-book.ts'
import { escaped } from '../drawing/svg.ts'
import { endpoints, forUser, ok, refuse, type Call, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { pictureAddress } from '../goods/records.ts'
import { sheetAddress, sheetNames } from '../goods/sheets.ts'
import { parcelRecord } from '../mall/parcels.ts'
import { billsOf, points } from '../trade/books.ts'
import {
  exchange,
  exchangesOf,
  parcelOf,
  statusOf,
  stockOf,
  timeFor,
  type Exchange,
  type ExchangeStatus,
} from './exchanges.ts'
import { findPointsGoods, pointsGoods, type PointsGoods } from './points-goods.ts'

/** From here the operator sends the goods. */
const warehouse = { province: '浙江', city: '杭州' }

const codes: Record<ExchangeStatus, number> = { asked: 0, approved: 1, sent: 2, received: 3, returned: 4 }

function goodsRecord(call: Call, goods: PointsGoods) {
  const { id, title, intro: info, score, count: num, pictures } = goods
  const stock = stockOf(call.office, goods)
  const img = pictureAddress(call, pictures[0])
  return { id, title, img, info, score, num, stock, proportion: (num - stock) / num }
}

/** The goods in full, with the points that the user has. */
function detailsFor(call: UserCall, goods: PointsGoods) {
  const { office, user, siteUrl } = call
  const { start, end } = timeFor(office, goods)
  const sheets = sheetNames.map((name) => `<img src="${sheetAddress(call, { type: 'points', id: goods.id }, name)}">`)
  return {
    ...goodsRecord(call, goods),
    video: goods.hasVideo ? `${siteUrl}pic/goods/video/points/${goods.id}.webm` : '',
    user_score: points(office, user),
    start_time: start,
    end_time: end,
    desc: escaped(`<p>${goods.intro}</p>${sheets.join('')}`),
    shipping: 0,
    volume: Math.round(goods.gone / 6),
    fahuo_address: warehouse.province + warehouse.city,
    notice: '审核通过后发货，兑换后不支持退换',
  }
}

const exchangeRecord = (call: Call, made: Exchange) => ({
  id: made.id,
  title: made.title,
  img: pictureAddress(call, made.picture),
  num: made.count,
  score: made.score,
  order_number: made.number,
  create_time: made.time,
  status: codes[statusOf(call.office, made)],
})

export const pointsShop = endpoints({
  'score_goods/index': ({ office, user }) => ok({ score: user ? points(office, user) : 0 }),

  'score_goods/scoreGoods': (call) => page(pointsGoods, call.fields, 20, (goods) => goodsRecord(call, goods)),

  'score_goods/scoreDetail': forUser((call) => {
    const goods = findPointsGoods(call.fields.id)
    if (!goods) return refuse('商品不存在')
    const home = addressOf(call.office, call.user)
    return ok({ score: detailsFor(call, goods), address: home ? addressRecord(home) : '' })
  }),

  'score_goods/duiYes': forUser(({ office, user, fields: { goodsId, goodsNum, addressId } }) => {
    const address = addressId ? addressOf(office, user, addressId) : undefined
    if (!address) return refuse('请选择收货地址')
    const made = exchange(office, user, {
      goodsId,
      count: Number(goodsNum),
      receiver: { name: address.name, mobile: address.mobile, address: fullAddress(address) },
    })
    return typeof made === 'string' ? refuse(made) : ok('', '兑换成功')
  }),

  'score_goods/getOrederList': forUser((call) =>
    page(exchangesOf(call.office, call.user), call.fields, 20, (made) => exchangeRecord(call, made)),
  ),

  'score_goods/logistics': forUser(({ office, user, fields }) => {
    const made = exchangesOf(office, user).find(({ id }) => id === Number(fields.orderid))
    return made ? ok(parcelRecord(office, parcelOf(office, made), warehouse.city, made.receiver)) : refuse('订单不存在')
  }),

  /** The scores have no sign: the app tells by the name whether points came or went. */
  'user_score/index': forUser(({ office, user, fields }) =>
    page(billsOf(office, user, 'points'), fields, 20, ({ name, amount, time }) => ({
      name,
      score: Math.abs(amount),
      create_time: time,
    })),
  ),
})
