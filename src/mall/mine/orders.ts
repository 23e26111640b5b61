import * as icons from '@icons'

interface OrderGroup {
  title: string
  type: 'mall' | 'o2o'
  /** What each entry lists. With the type before it the status names the server's count. */
  entries: { text: string; status: string; icon: string }[]
}

const unpaid = { text: '待付款', status: 'payment', icon: icons.wallet }
const unreviewed = { text: '待评价', status: 'failure', icon: icons.comment }
const disputed = { text: '退款/售后', status: 'refund', icon: icons.refund }

/** The buyer's orders, by where they were placed and where they stand. */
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
