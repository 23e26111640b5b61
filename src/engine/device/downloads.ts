import type { PhoneContext } from '../phone/world'
import type { Downloads, Files } from './types'

const textTypes = /^(text\/|application\/(.*\+)?(json|xml))/

export function createDownloads(
  { online, siteUrl }: Pick<PhoneContext, 'online' | 'siteUrl'>,
  files: Files,
): Downloads {
  /** Loads the file and reports its progress. */
  async function load(url: string, onPercent: (percent: number) => void): Promise<string | Blob> {
    const reply = await fetch(new URL(url, siteUrl))
    if (!reply.ok) throw new Error(`下载失败（${reply.status}）`)

    const total = Number(reply.headers.get('content-length'))
    const parts: BlobPart[] = []
    let size = 0
    let told = -1
    for (const reader = reply.body!.getReader(); ;) {
      const { done, value } = await reader.read()
      if (done) break
      if (!online()) throw new Error('网络已断开')
      parts.push(value)
      size += value.length
      const percent = total ? Math.min(100, Math.floor((size / total) * 100)) : 0
      if (percent > told) onPercent((told = percent))
    }
    if (told < 100) onPercent(100)

    const type = reply.headers.get('content-type') ?? ''
    const content = new Blob(parts, { type })
    return textTypes.test(type) ? content.text() : content
  }

  return {
    async start({ url, path, onProgress, reuse }) {
      if (reuse && files.exists(path)) return { state: 1, path }
      if (!online()) return { state: 0, msg: '当前无网络' }
      try {
        files.write(path, await load(url, (percent) => onProgress?.(percent)))
        return { state: 1, path }
      } catch (failure) {
        // A `TypeError` comes from the browser itself, which doesn't tell a lost connection from a forbidden file.
        return { state: 0, msg: failure instanceof TypeError ? '下载失败，请稍后重试' : (failure as Error).message }
      }
    },
  }
}
