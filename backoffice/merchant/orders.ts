import { isMobile } from '../accounts/sms.ts'
import { userByUid } from '../accounts/users.ts'
import { endpoints, forUser, ok, refuse, type ServerReply, type UserCall } from '../endpoints.ts'
import { recordIn } from '../fields.ts'
import { page } from '../core/paging.ts'
import { soldOrder } from '../mall/order-access.ts'
import { merchantRecord } from '../mall/order-moves.ts'
import { courierById, courierByName, couriers } from '../mall/parcels.ts'
import { yuan } from '../money.ts'
import { own } from '../own.ts'
import { ship } from '../trade/moves.ts'
import { merchantOf, rest } from '../trade/orders.ts'
import { trade, type Order, type State } from '../trade/state.ts'
import { usualCourier } from './shipping.ts'

/** The states of the orders in each tab. Local shops send no parcels: the app shows no tab `shipped` for them. */
const tabs: Record<string, State[]> = {
  payment: ['open'],
  delivery: ['paid'],
  shipped: ['shipped'],
  complete: ['received', 'done'],
}

/** The orders at the merchant's shop in the mall (Z), at the local shop (O), or at its counter (D). The newest come last. */
export const ordersAt = ({ office, user }: UserCall, source: 'Z' | 'O' | 'D'): Order[] =>
  trade(office).orders.filter((order) => order.source === source && merchantOf(office, order) === user)

const gone = '订单不存在'

const addressRecord = ({ receiver }: Order) => ({
  address_name: receiver?.name,
  address_mobile: receiver?.mobile,
  address: receiver?.address,
})

type Edit = (call: UserCall, order: Order) => ServerReply

/**
 * What merchants do with an order, by the app's numbers: 1 reads the address, 2 changes it, 3 reads the form for a parcel,
 * 4 sends it, 7 cancels an order that wasn't paid in time.
 */
const edits: Record<string, Edit> = {
  1: (_, order) => ok(addressRecord(order)),

  2({ fields }, order) {
    const { address_name: name, address_mobile: mobile, address } = recordIn(fields, 'list')
    if (order.state !== 'paid') return refuse('订单已发货，不能修改地址')
    if (!name || !mobile || !address) return refuse('请填写完整的收货信息')
    if (!isMobile(mobile)) return refuse('手机号码格式错误')
    order.receiver = { name: name.slice(0, 50), mobile, address: address.slice(0, 200) }
    return ok('', '修改成功')
  },

  3: ({ office, user }, order) => {
    const { parcel } = order
    return ok({
      list: {
        username: userByUid(office, order.uid)?.username,
        ...addressRecord(order),
        pay_price: yuan(rest(order.sum)),
        total_num: order.count,
        express_id: (parcel ? courierByName(parcel.courier) : usualCourier(office, user))?.id ?? '',
        courier_number: parcel?.number ?? '',
        mark: order.note ?? '',
      },
      expressage: couriers,
    })
  },

  4({ office, fields }, order) {
    const { express_id, courier_number = '', mark = order.note } = recordIn(fields, 'list')
    const courier = courierById(express_id)
    if (!courier) return refuse('请选择物流公司')
    if (!courier_number.trim()) return refuse('请填写物流单号')
    const problem = ship(office, order, { courier: courier.express_name, number: courier_number.slice(0, 40) })
    if (problem) return refuse(problem)
    order.note = mark?.slice(0, 200)
    return ok('', '发货成功')
  },

  // The clock has already cancelled it.
  7: (_, order) => (order.state === 'void' ? ok('', '订单已失效') : refuse('订单尚未失效')),
}

export const merchantOrders = endpoints({
  'mall_merchant_order/index': forUser((call) => {
    const { shoptype, orderStatus, verifyCode } = call.fields
    const states = own(tabs, orderStatus) ?? tabs.payment
    const wanted = ordersAt(call, shoptype === 'o2o' ? 'O' : 'Z').filter(
      ({ state, voucher }) => states.includes(state) && (!verifyCode || voucher?.code === verifyCode),
    )
    return page(wanted.reverse(), call.fields, 20, (order) => merchantRecord(call, order))
  }),

  'mall_merchant_order/edit': forUser((call) => {
    const order = soldOrder(call, call.fields.id)
    const edit = own(edits, call.fields.type)
    return order && edit ? edit(call, order) : refuse(gone)
  }),
})
