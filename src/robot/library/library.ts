import { useSort } from '@/kit'
import { createFeed, type Material } from '@/sharing'
import { useCart } from './cart'

/** The order of the posts, as the user has chosen it. */
export const usePostSort = () => useSort('pop', { commission: 'desc', price: 'desc' })

/** A list of posts from the selection library, and the number of posts in the cart. */
export function useLibrary(url: string) {
  const posts = createFeed<Material>(url, { start: 'call' })
  const carcontent = useCart(
    () => posts.list,
    () => posts.page > 0 && void posts.restart(),
  )
  return { posts, carcontent }
}
