import { pelDodoCacheVux } from '@/core'

/**
 * What a topic is divided into, as it was on the last visit when there was one; the newer answer is for the next. Nothing
 * when the server is silent, and an empty list when it has none.
 */
export async function headings<T>(folder: string, url: string, fields: Record<string, string> = {}) {
  const reply = await pelDodoCacheVux<T[] | ''>(folder, url, fields)
  return reply && (reply.data || [])
}
