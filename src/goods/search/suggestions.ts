import { build } from '@config'
import { engine } from '@/engine/page'

let latest: AbortController | undefined

/** Loads suggestions for a partly typed text. Gives `undefined` when no answer came, or when the user has typed on. */
export async function suggestionsFor(typed: string): Promise<string[] | undefined> {
  latest?.abort()
  if (!typed.trim()) return []
  if (engine.device.facts.connectionType === 'none') return undefined
  latest = new AbortController()
  const query = new URLSearchParams({ code: 'utf-8', q: typed })
  try {
    const reply = await fetch(`${build.keywordService}/sug?${query}`, { signal: latest.signal })
    const { result }: { result: string[][] } = await reply.json()
    return [...new Set(result.map(([word]) => word))]
  } catch {
    return undefined
  }
}
