import { engine } from '@/engine/page'
import { mayKeepFiles, picturePath } from '@/core'

/**
 * Where to show a picture from: its copy in the app's files, or its address while there is none. The copy that is made
 * then serves the next visit, also without a connection.
 */
export function cachedAddress(address: string): string {
  const { files, downloads } = engine.device
  if (!mayKeepFiles()) return address
  const path = picturePath(address)
  if (files.exists(path) === 'file') return files.url(path) || address
  void downloads.start({ url: address, path, reuse: true })
  return address
}
