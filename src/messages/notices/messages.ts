import { watch } from 'vue'
import { createList, isInFront, pelDoaddTaskScoreVux, refreshUnread, stored, type Value } from '@/core'
import { H, on, parseJson, storage, type Plain } from '@/engine/page'

/** A kind of messages. */
export interface MessageKindRecord {
  /** The `id` of the kind in `messageKinds`. */
  id: Value
  name: string
  img?: string
  intro?: string
  hasNew?: 'true' | 'false'
}

/** A message. Each kind has only some of these fields. */
export interface Message {
  title?: string
  /** Unix seconds. */
  create_time?: Value
  /** What the message is about, such as "withdraw". */
  type?: string
  content?: string
  /** Further fields, as JSON. */
  extra?: string
  /** Markup, written with entities. */
  intro?: string
  img?: string
  image?: string
  /** For goods: their platform. */
  goodsType?: string
  /** For goods: their id. */
  pushId?: Value
  price?: Value
}

/** Reads a record that the server sends as JSON. A damaged one is empty. */
export function recordIn<T extends object>(text: string | undefined): Partial<T> {
  const record = parseJson<T>(text)
  return record && typeof record === 'object' ? record : {}
}

/** The skeleton is drawn from this message. The blanks give its lines their height. */
const sample = { title: '\u00a0', intro: '\u00a0', content: '\u00a0' }

/** Reports the task of reading messages. `taskNum` is how many times it still earns points. */
async function countTask() {
  if (Number(stored('taskNum')) <= 0 || !(await pelDoaddTaskScoreVux('push'))) return
  storage.set('taskNum', Number(stored('taskNum')) - 1)
}

/**
 * The messages of a kind. The server marks them as read when it sends them. So the app then loads the numbers of unread
 * messages again.
 *
 *     const messages = useMessages({ type: 4 })
 */
export function useMessages(fields: Plain) {
  let isCounted = false
  const messages = createList<Message>({
    url: 'push_log/getPushLog',
    path: 'data',
    parameter: { ...fields },
    list: [sample, sample, sample],
    datastate: { nodataTitle: '暂无消息', nodataIcon: '/image/bg/order-none.png' },
    onFirstReply() {
      void refreshUnread()
      if (!isCounted && messages.list.length) void countTask()
      isCounted ||= messages.list.length > 0
    },
  })
  // A new message has to appear at once, as loading it marks it as read.
  on('messageArrived', () => isInFront() && void messages.refresh())
  watch(
    () => messages.isSettled && messages.list.length,
    () => H.sendEvent('listChange'),
  )
  return messages
}
