import { endpoints, ok, refuse } from '../endpoints.ts'
import { finalPrice, isBargain, type Goods } from './catalogue.ts'

/** Campaigns of the platforms, by the numbers under which page designs name them. */
export const activities: { id: string; title: string; includes: (goods: Goods) => boolean }[] = [
  {
    id: '20150318020002192',
    title: '聚划算',
    includes: (goods) => goods.letter === 'B' && isBargain(goods),
  },
  {
    id: '20150318020002597',
    title: '天猫超市',
    includes: ({ letter, category }) => letter === 'B' && ['食品', '居家'].includes(category.name),
  },
  { id: '20150318020008765', title: '天天特卖', includes: (goods) => goods.letter === 'C' && finalPrice(goods) < 3000 },
]

export const campaigns = endpoints({
  /** The address of a campaign. The app adds "&uid=", so there is a question mark in it already. */
  'goods_details/getActiveUrl'({ siteUrl, user, fields }) {
    const activity = activities.find(({ id }) => id === fields.activeId)
    if (!activity) return refuse('活动已结束')
    return ok(`${siteUrl}partners/shop/activity/${activity.id}?from=${user?.uid ?? ''}`)
  },
})
