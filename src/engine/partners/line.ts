import { watch } from 'vue'
import type { Ground } from '../phone/world'

const beforeNextTry = 1000

/** A web socket that connects again whenever it breaks, until it is closed. */
export interface Line {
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
const mostWaiting = 2 * 1024 * 1024

interface Reports {
  open?: () => void
  hear?: (data: string | ArrayBuffer) => void
  lose?: () => void
  /** The server has closed the socket for good, with this code. */
  end?: (reason: number) => void
}

/** Codes from here on are the server's own. Lower ones are those of a broken connection. */
const firstReason = 4000

export function layLine({ online }: Pick<Ground, 'online'>, address: string, { open, hear, lose, end }: Reports): Line {
  let line: WebSocket | undefined
  let timer = 0

  function lay() {
    clearTimeout(timer)
    if (line) return
    if (!online()) return void (timer = window.setTimeout(lay, beforeNextTry))
    const current = new WebSocket(address.replace(/^http/, 'ws'))
    line = current
    current.binaryType = 'arraybuffer'
    current.onopen = () => open?.()
    current.onmessage = ({ data }) => hear?.(data)
    current.onclose = ({ code }) => {
      line = undefined
      if (code >= firstReason) return end?.(code)
      timer = window.setTimeout(lay, beforeNextTry)
      lose?.()
    }
  }

  const stopWatching = watch(online, (isOnline) => !isOnline && line?.close())
  lay()
  return {
    send(data) {
      if (line?.readyState !== WebSocket.OPEN) return
      if (line.bufferedAmount < mostWaiting) line.send(data)
      else line.close()
    },
    renew: () => line?.close(),
    close() {
      stopWatching()
      clearTimeout(timer)
      if (!line) return
      Object.assign(line, { onopen: null, onmessage: null, onclose: null })
      line.close()
    },
  }
}
