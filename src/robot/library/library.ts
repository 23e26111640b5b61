import { useSort } from '@/kit'
import { createFeed, type Material } from '@/sharing'
import { useCart } from './cart'

/** In which order the user wants posts. */
export const usePostSort = () => useSort('pop', { commission: 'desc', price: 'desc' })

/** A list of the selection library, and how many of its posts lie in the cart. */
export function useLibrary(url: string) {
  const posts = createFeed<Material>(url, { start: 'call' })
  const carcontent = useCart(
    () => posts.list,
    () => posts.page > 0 && void posts.restart(),
  )
  return { posts, carcontent }
}
