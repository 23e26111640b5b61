import { watch } from 'vue'
import { createList, pelDoaddTaskScoreVux, refreshUnread, stored, type Value } from '@/core'
import { H, parseJson, storage, type Plain } from '@/engine/page'

/** A kind of messages. */
export interface MessageCategory {
  /** The number of a kind in `messageKinds`. */
  id: Value
  name: string
  img?: string
  intro?: string
  hasNew?: 'true' | 'false'
}

/** A message. Each kind has some of this. */
export interface Message {
  title?: string
  /** Unix seconds. */
  create_time?: Value
  /** What it is about, such as "withdraw". */
  type?: string
  content?: string
  /** More of it, as the text of a record. */
  extra?: string
  /** May hold escaped markup. */
  intro?: string
  img?: string
  image?: string
  /** Goods: their platform and number. */
  goodsType?: string
  pushId?: Value
  price?: Value
}

/** The record in a field that the server sends as text. */
export function recordIn<T extends object>(text: string | undefined): Partial<T> {
  const record = parseJson<T>(text)
  return record && typeof record === 'object' ? record : {}
}

/** Stands for a message until the first ones come. Its lines are empty and have their height. */
const sample = { title: '\u00a0', intro: '\u00a0', content: '\u00a0' }

/** Looking at messages is a task. `taskNum` says how many times it still earns points. */
async function countTask() {
  if (Number(stored('taskNum')) <= 0 || !(await pelDoaddTaskScoreVux('push'))) return
  storage.set('taskNum', Number(stored('taskNum')) - 1)
}

/**
 * The messages of a kind. Whoever sees them has read them, so all counts fall.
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
  watch(
    () => messages.isSettled && messages.list.length,
    () => H.sendEvent('listChange'),
  )
  return messages
}
