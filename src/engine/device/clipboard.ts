import type { Ground } from '../phone/world'
import { isRealPhone } from './real-phone'
import type { Clipboard } from './types'

/**
 * The browser's clipboard, or nothing where it isn't ours to read. On a computer only the device panel asks for it. After
 * a tap that means to paste, browsers ask the user themselves; some know no permission for it.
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

type Coming = Promise<string | undefined>

/** A text that is still on its way: what doesn't come takes nothing from the user that was copied before. */
function itemOf(coming: Coming) {
  const text = coming.then((text) => (text ? new Blob([text], { type: 'text/plain' }) : Promise.reject(new Error())))
  return new ClipboardItem({ 'text/plain': text })
}

async function writeReal(text: string | Coming): Promise<boolean> {
  try {
    if (typeof text === 'string') await navigator.clipboard.writeText(text)
    else await navigator.clipboard.write([itemOf(text)])
    return true
  } catch {
    return copyBySelection(await text)
  }
}

/** Browsers keep their clipboard to addresses with https; this older way works on the others too. */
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
 * Two clipboards in one: the phone's own, which the device panel shows, and the browser's where it lets us. What was
 * copied last, in either, is what the app reads.
 */
export function createClipboard({ settings }: Pick<Ground, 'settings'>): Clipboard {
  let lastReal: string | undefined

  return {
    async get(isPasting = false) {
      const real = await readReal(isPasting)
      const isNew = real !== undefined && real !== lastReal && (lastReal !== undefined || !settings.clipboard)
      lastReal = real
      return isNew ? (settings.clipboard = real) : settings.clipboard
    },
    async set(text) {
      // Begun at once: when a tap is over, Safari lets nobody copy any more.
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
