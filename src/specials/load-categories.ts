import { pelDodoCacheVux } from '@/core'

/**
 * Loads the categories of a topic. After the first visit it gives the stored ones at once, and stores the server's new
 * answer for the next visit. Gives `undefined` when the server doesn't answer, and an empty list when there are no
 * categories.
 */
export async function loadCategories<T>(folder: string, url: string, fields: Record<string, string> = {}) {
  const reply = await pelDodoCacheVux<T[] | ''>(folder, url, fields)
  return reply && (reply.data || [])
}
