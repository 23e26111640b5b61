import type { Clipboard, Notices } from '../device/types'
import type { PhoneContext } from '../phone/world'
import { openSocket, type Socket } from './socket'
import type { PartnerServer } from './server'
import type { Push, PushMessage } from './types'

interface TextMessage {
  text: string
  code: string
}

export interface PhonePush extends Push {
  /** Shows a message that the device panel has made up. */
  receive(message: PushMessage): void
}

/** Receives push messages, and also the text messages for this phone. */
export function createPush(
  { chrome, emit, online }: PhoneContext,
  server: PartnerServer,
  clipboard: Clipboard,
  notices: Notices,
): PhonePush {
  let socket: Socket | undefined
  let address = ''
  let alias = ''
  let tags: string[] = []
  let hasStarted = false

  function connect() {
    const wanted = server.address('push', { alias, tags: tags.join() }).href
    if (wanted === address) return
    address = wanted
    socket?.close()
    socket = openSocket({ online }, address, { onMessage: readMessage })
  }

  function readMessage(message: string | ArrayBuffer) {
    const { name, data } = JSON.parse(String(message))
    if (name === 'push') receive(data)
    else showText(data)
  }

  /** If a page listens, it shows the message itself. */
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

  // Wait until the app has started.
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
