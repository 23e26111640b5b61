import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { platforms } from '../goods/platforms.ts'
import { pictureAddress } from '../goods/records.ts'
import { yuan } from '../money.ts'
import { bookOrder, priceWith } from '../trade/affiliate.ts'
import { trade, type Order } from '../trade/state.ts'
import { placedAtTaobao } from './platform-orders.ts'

interface Found extends NonNullable<ReturnType<typeof placedAtTaobao>> {
  number: string
  /** The booked order, if a user has claimed it already. */
  known?: Order
}

/** An order that was placed at Taobao, whether or not it is in the books. */
function orderAt({ office, user }: UserCall, text = ''): Found | undefined {
  const number = text.trim()
  const placed = placedAtTaobao(office, user, number)
  return placed && { ...placed, number, known: trade(office).orders.find((order) => order.number === number) }
}

const record = ({ siteUrl }: UserCall, { number, goods, time = 0, subsidy, known }: Found) => ({
  id: number,
  uid: known?.uid ?? '',
  img: pictureAddress({ siteUrl }, goods.pictures[0]),
  shop_type: platforms[goods.letter].name,
  title: goods.title,
  create_time: time,
  goods_number: 1,
  pay_price: yuan(known?.sum.goods ?? priceWith(goods, subsidy)),
  goods_order: number,
  goods_sonorder: number,
})

const belongsToOther = '该订单已有归属'

/** Users claim orders here that the app hasn't reported, because it was closed too soon. */
export const retrieval = endpoints({
  'retrieve_order/index': forUser((call) => {
    const found = orderAt(call, call.fields.order)
    if (!found) return refuse('未查询到该订单，请核对订单编号')
    const { known } = found
    if (known && known.uid !== call.user.uid) return refuse(belongsToOther)
    return ok([record(call, found)])
  }),

  // `sonorder` is the number of the tapped order. `order` is the text in the search field, which may have changed since.
  'retrieve_order/retrieve': forUser((call) => {
    const found = orderAt(call, call.fields.sonorder)
    if (!found) return refuse('未查询到该订单，请核对订单编号')
    if (found.known) return refuse(belongsToOther)
    bookOrder(call.office, call.user, found.goods, found.number, found)
    return ok('', '认领成功')
  }),
})
