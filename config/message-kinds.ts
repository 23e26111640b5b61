/**
 * The kinds of messages. The app and the server know them by their `id`. `opens` is the page that a notice opens:
 *
 * - `news`: a list of messages to all users
 * - `own`: a list of messages to this user
 * - `shop`: a tab of the merchant's messages
 * - `activities`: the operator's activities
 *
 * `pushSwitch` is the code of the switch with which the user turns the notices off (`user/push`). The message centre shows
 * `icon`, and `about` until there is a message.
 *
 * The messages of a new kind come from `newsOf` or `notify` in `backoffice/messages`.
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

/** The ids of the kinds that open this page. */
export type KindsOpening<Page extends (typeof messageKinds)[number]['opens']> = Extract<
  (typeof messageKinds)[number],
  { opens: Page }
>['id']

/** The kinds in the merchant's window for messages, which has a tab for each. */
export const shopKinds = messageKinds.filter(({ opens }) => opens === 'shop')

/** Finds a kind by its id, which may also be a text. */
export const messageKind = (id: unknown) => messageKinds.find((kind) => kind.id === Number(id))
