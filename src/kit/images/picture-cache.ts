import { engine } from '@/engine/page'
import { mayKeepFiles, picturePath } from '@/core'

/**
 * The address of a picture's copy in the app's files. Without a copy it is the original address, and a copy is made for
 * the next time, which then works offline, too.
 */
export function cachedAddress(address: string): string {
  const { files, downloads } = engine.device
  if (!mayKeepFiles()) return address
  const path = picturePath(address)
  if (files.exists(path)) return files.url(path) || address
  void downloads.start({ url: address, path, reuse: true })
  return address
}
