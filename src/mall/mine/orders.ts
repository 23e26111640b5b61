interface OrderGroup {
  title: string
  type: 'mall' | 'o2o'
  /** What each entry lists. With the type before it the status names the server's count. */
  entries: { text: string; status: string; icon: string }[]
}

const unpaid = { text: '待付款', status: 'payment', icon: '\ue9f2' }
const unreviewed = { text: '待评价', status: 'failure', icon: '\ue96d' }
const disputed = { text: '退款/售后', status: 'refund', icon: '\ue9ee' }

/** The buyer's orders, by where they were placed and where they stand. */
export const orderGroups: OrderGroup[] = [
  {
    title: '自营订单',
    type: 'mall',
    entries: [
      unpaid,
      { text: '待发货', status: 'delivery', icon: '\ue9ea' },
      { text: '待收货', status: 'complete', icon: '\ue9ec' },
      unreviewed,
      disputed,
    ],
  },
  {
    title: 'O2O订单',
    type: 'o2o',
    entries: [unpaid, { text: '待使用', status: 'complete', icon: '\uea0a' }, unreviewed, disputed],
  },
]
