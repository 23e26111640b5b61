/**
 * The kinds of messages, by the numbers that the app and the server use. `opens` is the page to which a notice leads:
 *
 * - `news`: the list of what everybody gets
 * - `own`: the list of what concerns the user alone
 * - `shop`: a tab of the merchant's messages
 * - `activities`: the operator's activities
 *
 * `pushSwitch` is the code of the user's switch that turns the notices off. `icon` and `about` stand in the message centre,
 * the latter as long as there is no message.
 */
export const messageKinds = [
  { id: 1, name: '每日爆款', opens: 'news', pushSwitch: '1', icon: 'fire', about: '每天一件闭眼入的好货' },
  { id: 2, name: '系统通知', opens: 'news', pushSwitch: '2', icon: 'loudspeaker', about: '规则、维护和新功能' },
  { id: 3, name: '佣金消息', opens: 'own', pushSwitch: '3', icon: 'money-bag', about: '有人下单，这里第一时间告诉您' },
  { id: 4, name: '用户消息', opens: 'own', pushSwitch: '4', icon: 'speech-balloon', about: '粉丝、提现和会员' },
  { id: 5, name: '自营商城', opens: 'shop', pushSwitch: '5', icon: 'shopping-bags', about: '' },
  { id: 6, name: '本地门店', opens: 'shop', pushSwitch: '5', icon: 'convenience-store', about: '' },
  { id: 7, name: '线下收款', opens: 'shop', pushSwitch: '5', icon: 'mobile-phone', about: '' },
  { id: 8, name: '官方活动', opens: 'activities', pushSwitch: '2', icon: 'party-popper', about: '平台大促和专属福利' },
] as const

/** What merchants have in a window of their own, a tab each. */
export const shopKinds = messageKinds.filter(({ opens }) => opens === 'shop')

/** The kind that a number names, also one that came as a text. */
export const messageKind = (id: unknown) => messageKinds.find((kind) => kind.id === Number(id))
