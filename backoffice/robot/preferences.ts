import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { accountOf } from './accounts.ts'
import { workOf } from './groups.ts'
import { sender } from './moments.ts'
import { isTime } from './hours.ts'
import { plan } from './sending.ts'
import { subscriptionOf, subscriptions, type Subscription } from './subscriptions.ts'

const longestInterval = 24 * 60

/** The settings that a call changes, or the text of a refusal. */
function changeIn({ fields: { type, value = '' } }: UserCall, present: Subscription): Partial<Subscription> | string {
  if (!type) {
    const limit_time = /^\d{1,10}$/.test(value) ? Number(value) : 0
    return limit_time >= 1 && limit_time <= longestInterval ? { limit_time } : `请输入1至${longestInterval}分钟`
  }
  if (!isTime(value) || !(type === 'startsend_time' || type === 'endsend_time')) return '时间有误'
  const { startsend_time, endsend_time }: Partial<Subscription> = { ...present, [type]: value }
  if (!startsend_time || !endsend_time || startsend_time < endsend_time) return { [type]: value }
  return type === 'startsend_time' ? '开始时间只能小于结束时间' : '结束时间只能大于开始时间'
}

const longestGreeting = 500

export const robotPreferences = endpoints({
  /** The user's subscription, with how their robot works. */
  'billing_robot/uesr': ({ office, user }) => {
    const subscription = user && subscriptionOf(office, user)
    if (!user || !subscription) return refuse('尚未开通')
    const account = accountOf(office, user)
    // By these ids the robot's service credits the user with sales.
    const codes = { relation_id: user.relationId, invtecode: user.inviteCode }
    return ok({ ...subscription, ...codes, ...(account && { work: workOf(account) }) })
  },

  /** Sets the start or the end of the hours in which the robot posts; without a `type`, the interval. */
  'billing_robot/setLimitTime': forUser((call) => {
    const { office, user } = call
    const present = subscriptionOf(office, user)
    if (!present) return refuse('请先开通发单机器人')
    const change = changeIn(call, present)
    if (typeof change === 'string') return refuse(change)
    Object.assign(subscriptions(office)[user.uid], change)
    const account = accountOf(office, user)
    if (account) plan(office, account)
    return ok('', '设置成功')
  }),

  /** The greeting for new contacts. The `type` 1 switches it on, 2 off. */
  'billing_robot/setGreetNew': forUser((call) => {
    const account = sender(call)
    if (typeof account === 'string') return refuse(account)
    const { type, content = '' } = call.fields
    const greeting = type === '1' ? content.trim() : undefined
    if (greeting === '') return refuse('请输入打招呼内容')
    if ((greeting?.length ?? 0) > longestGreeting) return refuse(`打招呼内容不能超过${longestGreeting}字`)
    account.greeting = greeting
    return ok('', '设置成功')
  }),
})
