import { watch } from 'vue'
import type { PhoneContext } from '../phone/world'

const retryAfter = 1000

/** A web socket that connects again whenever it breaks, until it is closed. */
export interface Socket {
  /**
   * Loses the data if the socket isn't connected. If too much data is waiting, it reconnects, so that viewers don't see
   * old pictures.
   */
  send(data: string | Blob): void
  /** Reconnects. */
  renew(): void
  close(): void
}

/** The most bytes that may wait to be sent. */
const maxWaiting = 2 * 1024 * 1024

interface Handlers {
  onOpen?: () => void
  onMessage?: (data: string | ArrayBuffer) => void
  onLost?: () => void
  /** The server has closed the socket with this code. It isn't opened again. */
  onEnd?: (code: number) => void
}

/** Codes from here on are the server's own. Lower ones are those of a broken connection. */
const firstServerCode = 4000

export function openSocket(
  { online }: Pick<PhoneContext, 'online'>,
  address: string,
  { onOpen, onMessage, onLost, onEnd }: Handlers,
): Socket {
  let socket: WebSocket | undefined
  let timer = 0

  function connect() {
    clearTimeout(timer)
    if (socket) return
    if (!online()) return void (timer = window.setTimeout(connect, retryAfter))
    const current = new WebSocket(address.replace(/^http/, 'ws'))
    socket = current
    current.binaryType = 'arraybuffer'
    current.onopen = () => onOpen?.()
    current.onmessage = ({ data }) => onMessage?.(data)
    current.onclose = ({ code }) => {
      socket = undefined
      if (code >= firstServerCode) return onEnd?.(code)
      timer = window.setTimeout(connect, retryAfter)
      onLost?.()
    }
  }

  const stopWatching = watch(online, (isOnline) => !isOnline && socket?.close())
  connect()
  return {
    send(data) {
      if (socket?.readyState !== WebSocket.OPEN) return
      if (socket.bufferedAmount < maxWaiting) socket.send(data)
      else socket.close()
    },
    renew: () => socket?.close(),
    close() {
      stopWatching()
      clearTimeout(timer)
      if (!socket) return
      Object.assign(socket, { onopen: null, onmessage: null, onclose: null })
      socket.close()
    },
  }
}
