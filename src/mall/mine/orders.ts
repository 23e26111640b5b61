import * as icons from '@icons'

interface OrderGroup {
  title: string
  type: 'mall' | 'o2o'
  /** The links to the lists. `type` and `status` together are the server's name for the number of orders. */
  entries: { text: string; status: string; icon: string }[]
}

const unpaid = { text: '待付款', status: 'payment', icon: icons.wallet }
const unreviewed = { text: '待评价', status: 'failure', icon: icons.comment }
const disputed = { text: '退款/售后', status: 'refund', icon: icons.refund }

/** The lists of the user's orders, for the mall and for local shops. */
export const orderGroups: OrderGroup[] = [
  {
    title: '自营订单',
    type: 'mall',
    entries: [
      unpaid,
      { text: '待发货', status: 'delivery', icon: icons.packageFilled },
      { text: '待收货', status: 'complete', icon: icons.truck },
      unreviewed,
      disputed,
    ],
  },
  {
    title: 'O2O订单',
    type: 'o2o',
    entries: [unpaid, { text: '待使用', status: 'complete', icon: icons.ticket }, unreviewed, disputed],
  },
]
