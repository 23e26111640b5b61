import { messageKind, shopKinds } from '@config'
import { engine, H, on, parseJson, storage, type Plain } from '@/engine/page'
import type { PushMessage } from '@/engine/partners/types'
import { askQuietly } from './ask'
import { stored, uid, type Value } from './globals'
import { openPage } from './open'
import { openForUser, pelDoisLoginOpenTwoVux, pelDologinOutVux } from './session'
import { idle } from './wait'

/** What the server attaches to a message. */
interface PushPayload {
  /** The number of a kind in `messageKinds`. */
  type?: Value
  title?: string
  txt?: string
  /** Which of the activities. */
  goodstype?: string
  /** The name of the message's sound. */
  audio?: string
}

const payloadOf = (extra: Plain): PushPayload =>
  typeof extra.pushData === 'string' ? (parseJson(extra.pushData) ?? {}) : extra

/** Messages to the user reach this phone from now on; without a user, none do. */
export function pelDobindAliasAndTagsVux() {
  const { push } = engine.partners
  return uid() ? push.setAlias(`u${uid()}`) : push.deleteAlias()
}

/** Receives for whoever is logged in. A server that doesn't answer says nothing against their session. */
async function pelDoloadAjpushVux() {
  if ((await pelDoisLoginOpenTwoVux()) === false) pelDologinOutVux(false)
  await pelDobindAliasAndTagsVux()
}

/** Starts receiving messages. */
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

/** Tells all pages. Messages that come together are told of once. */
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

/** Several messages of a kind that come close together make one sound. */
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

/** Opens what a tapped notice is about. A list that is open already starts anew: the message isn't in it yet. */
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

/** How many messages wait for the user, or for a shop. The user's number is put on the app's icon; guests have none. */
export async function pelDogetPushDotVux(shopid: Value = ''): Promise<number | undefined> {
  const user = uid()
  const count = user ? await askQuietly<Value>('push_log/getPushDot', { shopid }) : 0
  if (count === undefined || user !== uid()) return
  // The app's icon is the user's, whatever a merchant looks at.
  if (!shopid) engine.device.notices.setBadge(Number(count))
  return Number(count)
}

/** Tells every page how many messages wait. */
export async function refreshUnread() {
  const count = await pelDogetPushDotVux()
  if (count !== undefined) H.sendEvent('userPushLogNum', count)
}
