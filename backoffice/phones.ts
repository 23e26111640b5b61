/** A text message, with the code in it when there is one. */
export interface TextMessage {
  mobile: string
  text: string
  code: string
  /** Milliseconds. */
  time: number
}

export interface PushMessage {
  title: string
  content: string
  /** Custom data that the app acts on. */
  extra: Record<string, unknown>
}

export type PhoneEvent = { name: 'push'; data: PushMessage } | { name: 'sms'; data: TextMessage }

interface Phone {
  alias: string
  tags: string[]
  hear: (event: PhoneEvent) => void
}

const mostTexts = 100
/** A phone that was off gets no more push messages than these. The message centre has all of them. */
const mostWaiting = 3

/** Sends text messages and push messages to phones. */
export class Phones {
  readonly texts: TextMessage[] = []

  #phones = new Set<Phone>()
  #waiting = new Map<string, PushMessage[]>()

  /** Connects a phone to the push service. `alias` may be empty. Returns a function that disconnects it. */
  listen(alias: string, hear: Phone['hear'], tags: string[] = []) {
    const phone = { alias, tags, hear }
    this.#phones.add(phone)
    for (const message of this.#waiting.get(alias) ?? []) hear({ name: 'push', data: message })
    this.#waiting.delete(alias)
    return () => void this.#phones.delete(phone)
  }

  /** Sends a text message. All open phones show messages with a code, because nobody has the phone of that number. */
  text(message: TextMessage) {
    this.texts.unshift(message)
    this.texts.splice(mostTexts)
    if (!message.code) return
    for (const phone of this.#phones) phone.hear({ name: 'sms', data: message })
  }

  /** Sends a push message to all phones with this alias. If there is none now, the next one gets it. */
  push(alias: string, message: PushMessage) {
    const phones = [...this.#phones].filter((phone) => phone.alias === alias)
    for (const phone of phones) phone.hear({ name: 'push', data: message })
    if (!phones.length) this.#waiting.set(alias, [...(this.#waiting.get(alias) ?? []), message].slice(-mostWaiting))
  }

  /** Sends a push message to all connected phones with this tag, such as "android". */
  pushToAll(tag: string, message: PushMessage) {
    for (const phone of this.#phones) if (phone.tags.includes(tag)) phone.hear({ name: 'push', data: message })
  }
}
