import { ref } from 'vue'
import { askQuietly, isOn, latest, pelDoajaxRequestVux, send, toast, type Value } from '@/core'
import { expose, H, on } from '@/engine/page'
import type { Material } from '@/sharing'
import { account, requireRobot, owner } from '../client'

/* Each WeChat account has a cart of posts, which the robot sends to its groups together. */

/** The event that tells of a change of the cart: by the post in it, or as a whole if there is no post. */
const changed = 'robotMonitCircleShopcar'

export type Picked = Pick<Material, 'id' | 'isatt'>

async function changeCart(change: Picked, endpoint: string, fields: object): Promise<boolean> {
  const reply = await send(endpoint, { ...fields, ...owner() }, 'GET')
  if (!reply) return false
  toast.success(reply.msg, 1000)
  H.sendEvent(changed, change)
  return true
}

/** Takes a post out of the cart. */
export const takeOut = (fid: number) => changeCart({ id: fid, isatt: 0 }, 'selection/delCloud', { fid })

/** Puts a post into the cart, or takes it out again. */
export async function select({ id, isatt }: Picked) {
  if (!(await requireRobot())) return
  await (isOn(isatt) ? takeOut(id) : changeCart({ id, isatt: 1 }, 'selection/addData', { id }))
}

/** Asks whether the post is in the cart, as that may have changed since the page got the post. */
export async function checkPicked(post: Picked) {
  if (!account()) return
  const reply = await pelDoajaxRequestVux('selection/delCloud', 'GET', { fid: post.id, type: 'check', ...owner() })
  if (reply) post.isatt = reply.code === 1 ? 1 : 0
}

const countPicked = latest(async () => (account() ? askQuietly<Value>('selection/cart', { status: 0, ...owner() }) : 0))

/**
 * The number of posts in the cart. It is kept up to date while the page is open, and so is the mark `isatt` of the
 * page's `posts`. `reload` is called when another WeChat account is in use, as that has another cart.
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
