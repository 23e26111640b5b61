import { appSettings } from '../core/settings.ts'
import { unsavedSlice } from '../office.ts'

appSettings({ transfer_type: 1 })
appSettings({ CASH_BALANCE_A: 1 }, 'cash')
appSettings({ status_ios: 1 }, 'agent')
appSettings({ one: 1, two: 1 }, 'condition')

/** The rules for withdrawals. `least` is in cents, `fee` in per cent. */
export const withdrawal = unsavedSlice('withdrawal', () => ({
  isOpen: true,
  closedBecause: '',
  least: 100,
  fee: 0,
  notice: '',
  rule: '',
}))

/** Text messages to fans. `price` is for one message, in cents. The provider has approved the templates. */
export const texting = unsavedSlice('texting', () => ({
  price: 5,
  /** The smallest number of messages that a user can buy. */
  least: 10,
  /** The numbers that the app suggests. */
  packages: [100, 200, 500, 1000, 2000, 5000],
  templates: [
    '好久不见！您关注的好物又降价了，打开App领券下单更省钱。回T退订',
    '您有一份老友专享福利待领取，登录App即可查看，数量有限先到先得。回T退订',
    '今日大额优惠券已更新，先领券再购物，下单还有返利。回T退订',
  ],
  /** While the provider is down, messages wait. */
  isDown: false,
  /** The numbers of fans who don't want such messages. */
  refusing: ['13900010109', '13900010117'],
  agreement:
    '<p>1. 短信余额仅用于向您的直属会员发送唤醒短信。</p><p>2. 每条短信按页面所示标准收费，发送失败的不收费。</p><p>3. 请勿频繁打扰会员，会员退订后将不再收到短信。</p>',
}))
