import type { Ground } from '../phone/world'
import { isRealPhone } from './real-phone'
import type { Clipboard } from './types'

/** The browser's clipboard, or nothing where it isn't ours to read. On a computer only the device panel asks for it. */
async function readReal(): Promise<string | undefined> {
  try {
    const { state } = await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })
    const mayRead = state === 'granted' || (state === 'prompt' && isRealPhone())
    return mayRead ? await navigator.clipboard.readText() : undefined
  } catch {
    return undefined
  }
}

async function writeReal(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyBySelection(text)
  }
}

/** Browsers keep their clipboard to addresses with https; this older way works on the others too. */
function copyBySelection(text: string): boolean {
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
    async get() {
      const real = await readReal()
      const isNew = real !== undefined && real !== lastReal && (lastReal !== undefined || !settings.clipboard)
      lastReal = real
      return isNew ? (settings.clipboard = real) : settings.clipboard
    },
    async set(text) {
      settings.clipboard = text
      if (await writeReal(text)) lastReal = text
      return true
    },
  }
}
