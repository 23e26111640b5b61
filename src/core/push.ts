import { messageKind, shopKinds } from '@config'
import { engine, H, on, parseJson, storage, type Plain } from '@/engine/page'
import type { PushMessage } from '@/engine/partners/types'
import { askQuietly } from './ask'
import { stored, uid, type Value } from './globals'
import { openPage } from './open'
import { openForUser, pelDoisLoginOpenTwoVux, pelDologinOutVux } from './session'
import { idle } from './wait'

/** The data that the server adds to a message. */
interface PushPayload {
  /** The number of a kind in `messageKinds`. */
  type?: Value
  title?: string
  txt?: string
  /** The kind of activity. */
  goodstype?: string
  /** The name of the sound. */
  audio?: string
}

const payloadOf = (extra: Plain): PushPayload =>
  typeof extra.pushData === 'string' ? (parseJson(extra.pushData) ?? {}) : extra

/** From now on this phone gets the user's messages, and none without a user. */
export function pelDobindAliasAndTagsVux() {
  const { push } = engine.partners
  return uid() ? push.setAlias(`u${uid()}`) : push.deleteAlias()
}

/** Gets the user's messages, after a check of the session. If the server doesn't answer, the session goes on. */
async function pelDoloadAjpushVux() {
  if ((await pelDoisLoginOpenTwoVux()) === false) pelDologinOutVux(false)
  await pelDobindAliasAndTagsVux()
}

/** Starts the push service. For the home page. */
export function pelDoajpushInitVux() {
  const { push } = engine.partners
  const { systemType, systemVersion } = engine.device.facts
  push.init({ tags: [systemType, systemVersion] })
  on('pushmessage', receive)
  on('noticeclicked', openMessage)
  const tapped = engine.device.notices.tapped()
  if (tapped) openMessage(tapped)
  void pelDoloadAjpushVux()
}

let isWaiting = false

/** Sends an event to all pages. There is only one event for messages that come together. */
async function tellPages() {
  if (isWaiting) return
  isWaiting = true
  await idle()
  isWaiting = false
  H.sendEvent('messageArrived')
  await refreshUnread()
}

function receive({ content, extra }: PushMessage) {
  void tellPages()
  const payload = payloadOf(extra)
  const { title = '' } = payload
  engine.device.notices.show({ title, content, extra: payload, sound: soundOf(payload) })
}

const sounds = `one two three four five six seven eight nine ten
  eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen`.split(/\s+/)

/** For so many milliseconds further messages of the same kind make no sound. */
const quietTime = 5000

function soundOf({ type = '', audio = '' }: PushPayload): string {
  const mark = `audio${type}`
  const isQuiet = Boolean(stored(mark))
  storage.set(mark, 'true')
  setTimeout(() => storage.set(mark, ''), quietTime)
  return !isQuiet && sounds.includes(audio) ? `res/${audio}.mp3` : ''
}

function openMessage(extra: Plain) {
  void refreshUnread()
  const { type = '', txt, title, goodstype } = payloadOf(extra)
  pelDoaddEventNoticeClickVux(type, txt, title, goodstype)
}

/** Opens the list with the message that was tapped. An open list is reloaded, as it may not contain the message yet. */
export function pelDoaddEventNoticeClickVux(type: Value, _txt = '', title = '', goodstype = '') {
  const kind = messageKind(type)
  const anew = (name: string) => ({ name, reload: true })
  if (!kind) return void openForUser('user/push-log-win', {}, { name: 'pushlog' })
  if (kind.opens === 'activities')
    return openPage('user/official-inform-win', { type: goodstype }, anew('official-inform'))
  if (kind.opens === 'shop')
    return openPage('mall-user/merchant-push-log-win', { type: shopKinds.indexOf(kind) }, anew('merchant-pushlog'))
  openPage('user/push-details-win', { data: { name: title, id: type } }, anew('new-push-details'))
}

/** How many unread messages the user or a shop has. The user's number is also shown on the app's icon. */
export async function pelDogetPushDotVux(shopid: Value = ''): Promise<number | undefined> {
  const user = uid()
  const count = user ? await askQuietly<Value>('push_log/getPushDot', { shopid }) : 0
  if (count === undefined || user !== uid()) return
  // The icon shows the user's messages, not those of the shop.
  if (!shopid) engine.device.notices.setBadge(Number(count))
  return Number(count)
}

/** Tells all pages how many unread messages the user has. */
export async function refreshUnread() {
  const count = await pelDogetPushDotVux()
  if (count !== undefined) H.sendEvent('userPushLogNum', count)
}
