import { heldUntil } from '../accounts/grades.ts'
import type { User } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { notify } from '../messages/inbox.ts'
import { cents } from '../money.ts'
import type { Office } from '../office.ts'
import { service, type Purchase } from '../trade/services.ts'
import { till } from '../trade/till.ts'
import { robotSettings } from './settings.ts'
import { never, prolong, subscriptionOf } from './subscriptions.ts'

const month = 30 * day

const isPermanent = (office: Office, user: User) => subscriptionOf(office, user)?.end_time === never

const sale = service('robot', 'N', (office, user) => {
  // The user may have got a permanent subscription while this order was open.
  if (isPermanent(office, user)) {
    const content = '您已永久开通发单机器人，重复支付的款项已原路退回。'
    notify(office, user, { kind: 4, type: 'robot', title: '款项已退回', content })
    return false
  }
  prolong(office, user, (left) => left + month)
})

function purchaseFor({ office, user }: UserCall): Purchase<object> | string {
  const { condition, price } = robotSettings(office)
  if (!condition.one) return '暂未开启'
  if (isPermanent(office, user)) return '您已永久开通，无需续费'
  return { title: '发单机器人套餐（30日）', price: cents(price)!, data: {} }
}

const { alipay, wechat, balance } = till(sale, purchaseFor)

export const robotSale = endpoints({
  'billing_robot/getOrderInfo': alipay,
  'billing_robot/wxgetOrderInfo': wechat,
  'billing_robot/successOnLine': balance,

  /** From a certain level on members get the robot free, for as long as they hold that level. */
  'billing_robot/billingApplyBuy': forUser(({ office, user }) => {
    const { condition, power_status: grade } = robotSettings(office)
    if (!condition.two || !grade) return refuse('暂未开启')
    if (user.grade < grade) return refuse('您未达到开通条件')
    if (isPermanent(office, user)) return refuse('您已永久开通')
    const until = heldUntil(office, user, grade)
    prolong(office, user, (left) => Math.min(never, Math.max(left, until)))
    return ok('', until < never ? '开通成功，有效期与您的会员等级一致' : '开通成功')
  }),
})
