import { bannerAddress } from '../core/addresses.ts'
import { endpoints, ok } from '../endpoints.ts'
import { unsavedSlice } from '../office.ts'
import { robotKey } from './accounts.ts'
import { agreement } from './agreement.ts'

export const robotSettings = unsavedSlice('robot', () => ({
  img: bannerAddress({
    title: '云发单机器人',
    subtitle: '选好商品，替您发到微信群和朋友圈',
    button: '查看套餐',
    emoji: 'robot',
    hue: 18,
    height: 340,
  }),
  /** Minutes between two posts. */
  limit_time: 5,
  show_share: 1,
  circle_tips: '选好商品，机器人会按顺序发送到您的微信群。',
  price: '39.00',
  old_price: '69.00',
  content: agreement,
  type: { yue: 1, wx: 1, zfb: 1 },
  power_status: 2,
  power_name: '代理商',
  condition: { one: 1, two: 1 },
}))

export const robotOffer = endpoints({
  'billing_robot/index': ({ office, user }) =>
    ok({ ...robotSettings(office), appKey: user ? robotKey(office, user) : '' }),
})
