import { reactive } from 'vue'
import { uid } from '@/core'
import { createFeed, type Material } from '@/sharing'
import { useCart } from './cart'

/** Which way these go round at first: the first tap turns them. */
const directions = { commission: 'commission_desc', price: 'price_desc' }

const isTurning = (name: string): name is keyof typeof directions => Object.hasOwn(directions, name)

/** The order of a list; each that can be turned round keeps its last direction. */
export function useSort() {
  const order = reactive({ sort: 'pop', ...directions })

  function turn(name: string) {
    if (isTurning(name)) order[name] = order[name].endsWith('_desc') ? `${name}_asc` : `${name}_desc`
    order.sort = isTurning(name) ? order[name] : name
  }

  return { order, turn }
}

/** A list of the selection library, and how many of its posts lie in the cart. */
export function useLibrary(url: string) {
  const posts = createFeed<Material>(url, { start: 'call' })
  const carcontent = useCart(
    () => posts.list,
    () => posts.page > 0 && void posts.restart({ uid: uid() }),
  )
  return { posts, carcontent }
}
