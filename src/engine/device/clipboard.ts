import type { PhoneContext } from '../phone/world'
import { isRealPhone } from './real-phone'
import type { Clipboard } from './types'

/**
 * Reads the browser's clipboard; `undefined` if the browser doesn't allow it. On a computer the browser is never made
 * to ask the user, except after a tap that pastes. Some browsers don't know the permission `clipboard-read`.
 */
async function readReal(isPasting: boolean): Promise<string | undefined> {
  try {
    if (isPasting) return await navigator.clipboard.readText()
    const { state } = await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })
    const mayRead = state === 'granted' || (state === 'prompt' && isRealPhone())
    return mayRead ? await navigator.clipboard.readText() : undefined
  } catch {
    return undefined
  }
}

type PendingText = Promise<string | undefined>

/** An item whose text isn't known yet. If no text arrives, the write fails and the clipboard keeps what it had. */
function pendingItem(pending: PendingText) {
  const text = pending.then((text) => (text ? new Blob([text], { type: 'text/plain' }) : Promise.reject(new Error())))
  return new ClipboardItem({ 'text/plain': text })
}

async function writeReal(text: string | PendingText): Promise<boolean> {
  try {
    if (typeof text === 'string') await navigator.clipboard.writeText(text)
    else await navigator.clipboard.write([pendingItem(text)])
    return true
  } catch {
    return copyBySelection(await text)
  }
}

/** Browsers offer `navigator.clipboard` only on https. This older way works on http, too. */
function copyBySelection(text?: string): boolean {
  if (!text) return false
  const field = document.createElement('textarea')
  field.value = text
  field.style.cssText = 'position: fixed; opacity: 0'
  document.body.append(field)
  field.select()
  const hasCopied = document.execCommand?.('copy') ?? false
  field.remove()
  return hasCopied
}

/**
 * Combines two clipboards: the one that the device panel shows, and the browser's if it allows access. `get` returns
 * the text that was copied last in either of them.
 */
export function createClipboard({ settings }: Pick<PhoneContext, 'settings'>): Clipboard {
  let lastReal: string | undefined

  return {
    async get(isPasting = false) {
      const real = await readReal(isPasting)
      const isNew = real !== undefined && real !== lastReal && (lastReal !== undefined || !settings.clipboard)
      lastReal = real
      return isNew ? (settings.clipboard = real) : settings.clipboard
    },
    async set(text) {
      // Start writing before anything is awaited: Safari allows it only during the tap.
      const writing = writeReal(text)
      const copied = (await text) ?? ''
      if (!copied && typeof text !== 'string') return false
      settings.clipboard = copied
      const isWritten = await writing
      if (isWritten) lastReal = copied
      return isWritten || !isRealPhone()
    },
  }
}
