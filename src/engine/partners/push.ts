import type { Clipboard, Notices } from '../device/types'
import type { Ground } from '../phone/world'
import { layLine, type Line } from './line'
import type { PartnerServer } from './server'
import type { Push, PushMessage } from './types'

interface TextMessage {
  text: string
  code: string
}

export interface PhonePush extends Push {
  /** Lets a message arrive that no server sent. */
  receive(message: PushMessage): void
}

/** Push messages, and the text messages that reach the phone on the same line. */
export function createPush(
  { chrome, emit, online }: Ground,
  server: PartnerServer,
  clipboard: Clipboard,
  notices: Notices,
): PhonePush {
  let line: Line | undefined
  let address = ''
  let alias = ''
  let tags: string[] = []
  let hasStarted = false

  function connect() {
    const wanted = server.address('push', { alias, tags: tags.join() }).href
    if (wanted === address) return
    address = wanted
    line?.close()
    line = layLine({ online }, address, { hear })
  }

  function hear(message: string | ArrayBuffer) {
    const { name, data } = JSON.parse(String(message))
    if (name === 'push') receive(data)
    else showText(data)
  }

  /** While the app listens, it makes its own notice of a message. */
  function receive(message: PushMessage) {
    if (hasStarted && !emit('pushmessage', message)) notices.show(message)
  }

  function showText({ text, code }: TextMessage) {
    const copy = () => {
      void clipboard.set(code)
      chrome.toast({ msg: '验证码已复制' })
    }
    chrome.notice({ from: '信息', title: '', content: text, onTap: code ? copy : undefined })
  }

  async function setAlias(name: string) {
    alias = name
    connect()
    return true
  }

  // The app starts first.
  requestIdleCallback(connect, { timeout: 1000 })

  return {
    init(options) {
      hasStarted = true
      tags = options.tags
    },
    setAlias,
    deleteAlias: () => setAlias(''),
    receive,
  }
}
