import { ref } from 'vue'
import { askQuietly, isOn, latest, pelDoajaxRequestVux, send, toast, type Value } from '@/core'
import { expose, H, on } from '@/engine/page'
import type { Material } from '@/sharing'
import { account, isReady, owner } from '../client'

/* The user's WeChat account has a cart of posts, which go to its groups together. */

/** The cart has changed: by the post that comes along, otherwise as a whole. */
const changed = 'robotMonitCircleShopcar'

export type Picked = Pick<Material, 'id' | 'isatt'>

async function tell(change: Picked, endpoint: string, fields: object): Promise<boolean> {
  const reply = await send(endpoint, { ...fields, ...owner() }, 'GET')
  if (!reply) return false
  toast.success(reply.msg, 1000)
  H.sendEvent(changed, change)
  return true
}

/** Takes a post out of the cart. */
export const takeOut = (fid: number) => tell({ id: fid, isatt: 0 }, 'selection/delCloud', { fid })

/** Puts a post into the cart, or takes it out again. */
export async function select({ id, isatt }: Picked) {
  if (!(await isReady())) return
  await (isOn(isatt) ? takeOut(id) : tell({ id, isatt: 1 }, 'selection/addData', { id }))
}

/** A post may have been picked since the page that shows it got it. */
export async function checkPicked(post: Picked) {
  if (!account()) return
  const reply = await pelDoajaxRequestVux('selection/delCloud', 'GET', { fid: post.id, type: 'check', ...owner() })
  if (reply) post.isatt = reply.code === 1 ? 1 : 0
}

const countPicked = latest(async () => (account() ? askQuietly<Value>('selection/cart', { status: 0, ...owner() }) : 0))

/**
 * How many posts lie in the cart, for as long as the page is open. Those that the page shows are marked as they come and
 * go, on whatever page that happens. Another WeChat account has another cart: then `reload` gets them anew.
 */
export function useCart(posts: () => Picked[] = () => [], reload?: () => void) {
  const carcontent = ref<number>()
  let { wx_id: shownFor } = owner()

  async function pelDogetcartcontentVux() {
    const count = await countPicked()
    if (count === undefined) return
    carcontent.value = Number(count)
    if (!carcontent.value) for (const post of posts()) post.isatt = 0
  }

  on(changed, (change) => {
    const post = posts().find(({ id }) => id === change?.id)
    if (post) post.isatt = change!.isatt
    void pelDogetcartcontentVux()
  })
  expose({
    pelDoviewappearEventListenerVux() {
      const { wx_id } = owner()
      if (wx_id !== shownFor) reload?.()
      shownFor = wx_id
      void pelDogetcartcontentVux()
    },
  })
  void pelDogetcartcontentVux()

  return carcontent
}
