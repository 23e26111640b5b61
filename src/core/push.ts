import { engine, H, on, parseJson } from '@/engine/page'
import type { PushMessage } from '@/engine/partners/types'
import { askQuietly } from './ask'
import { uid, type Value } from './globals'
import { openPage } from './open'
import { pelDoisLoginOpenTwoVux, pelDologinOutVux } from './session'

/** What the server attaches to a message. */
export interface PushPayload {
  /** 1 hot goods, 2 system, 3 commissions, 4 the user's own, 5 to 7 a merchant's, 8 the operator's activities. */
  type?: Value
  title?: string
  txt?: string
  /** Which of the activities. */
  goodstype?: string
  /** The name of the message's sound. */
  audio?: string
}

const payloadOf = ({ extra }: PushMessage): PushPayload =>
  typeof extra.pushData === 'string' ? (parseJson(extra.pushData) ?? {}) : extra

/** Messages to the user reach this phone from now on; without a user, none do. */
export function pelDobindAliasAndTagsVux() {
  const { push } = engine.partners
  return uid() ? push.setAlias(`u${uid()}`) : push.deleteAlias()
}

/** Starts receiving messages, once it is clear whether anybody is logged in. */
export function pelDoajpushInitVux() {
  const { push } = engine.partners
  push.init()
  void pelDoisLoginOpenTwoVux({
    success: () => void pelDobindAliasAndTagsVux(),
    error: () => pelDologinOutVux(false),
  })
  push.onMessage(receive)
  push.onNoticeTap((message) => openNotice(payloadOf(message)))
  on('noticeclicked', openNotice)
}

function receive(message: PushMessage) {
  void refreshUnread()
  const payload = payloadOf(message)
  const { title = '' } = payload
  engine.device.notices.show({ title, content: message.content, extra: payload, sound: soundOf(payload) })
}

/** Kinds of messages that are silent for now: several that come close together make one sound. */
const quiet = new Set<string>()
const quietTime = 5000

function soundOf({ type, audio = '' }: PushPayload): string {
  const kind = String(type)
  const isQuiet = quiet.has(kind)
  quiet.add(kind)
  setTimeout(() => quiet.delete(kind), quietTime)
  return !isQuiet && /^[a-z]+$/.test(audio) ? `res/${audio}.mp3` : ''
}

const openNotice = ({ type = '', txt, title, goodstype }: PushPayload) =>
  pelDoaddEventNoticeClickVux(type, txt, title, goodstype)

/** Opens what a tapped notice is about. */
export function pelDoaddEventNoticeClickVux(type: Value, _txt = '', title = '', goodstype = '') {
  const kind = Number(type)
  if (kind === 8) return openPage('user/official-inform-win', { type: goodstype })
  if (kind > 4) return openPage('mall-user/merchant-push-log-win', { type: kind - 5 }, { name: 'merchant-pushlog' })
  openPage('user/push-details-win', { data: { name: title, id: type } }, { name: 'new-push-details' })
}

/** How many messages wait for the user, or for a shop. The number is put on the app's icon; guests have none. */
export async function pelDogetPushDotVux(shopid: Value = ''): Promise<number | undefined> {
  const count = uid() ? await askQuietly<Value>('push_log/getPushDot', { uid: uid(), shopid }) : 0
  if (count === undefined) return
  engine.device.notices.setBadge(Number(count))
  return Number(count)
}

/** Tells every page how many messages wait. */
export async function refreshUnread() {
  const count = await pelDogetPushDotVux()
  if (count !== undefined) H.sendEvent('userPushLogNum', count)
}
