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
/** Whoever opens the app after days has all the others in the message centre, not on the screen. */
const mostWaiting = 3

/** The phones out there: what goes to them by text message and by the push service. */
export class Phones {
  readonly texts: TextMessage[] = []

  #phones = new Set<Phone>()
  #waiting = new Map<string, PushMessage[]>()

  /** Joins a phone to the push service under an alias, or under none. Returns how to leave. */
  listen(alias: string, hear: Phone['hear'], tags: string[] = []) {
    const phone = { alias, tags, hear }
    this.#phones.add(phone)
    for (const message of this.#waiting.get(alias) ?? []) hear({ name: 'push', data: message })
    this.#waiting.delete(alias)
    return () => void this.#phones.delete(phone)
  }

  /** Sends a text message. Whoever has a phone open sees the codes, as nobody holds the phone of that number. */
  text(message: TextMessage) {
    this.texts.unshift(message)
    this.texts.splice(mostTexts)
    if (!message.code) return
    for (const phone of this.#phones) phone.hear({ name: 'sms', data: message })
  }

  /** Reaches every phone of the alias, at once or when the next one joins. */
  push(alias: string, message: PushMessage) {
    const phones = [...this.#phones].filter((phone) => phone.alias === alias)
    for (const phone of phones) phone.hear({ name: 'push', data: message })
    if (!phones.length) this.#waiting.set(alias, [...(this.#waiting.get(alias) ?? []), message].slice(-mostWaiting))
  }

  /** Reaches all phones that are on and have a tag, such as those of one system, whoever uses them. */
  pushToAll(tag: string, message: PushMessage) {
    for (const phone of this.#phones) if (phone.tags.includes(tag)) phone.hear({ name: 'push', data: message })
  }
}
