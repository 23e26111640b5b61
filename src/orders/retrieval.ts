import { reactive, ref } from 'vue'
import { askFully, callServer, uid, type ServerReply, type Value } from '@/core'
import { toast, useOnce } from '@/kit'
import type { AffiliateOrderRecord } from './affiliate/orders'

/** A part of an order on a platform. `uid` is empty until a user has claimed it. */
interface FoundOrder extends AffiliateOrderRecord {
  id: Value
  uid?: Value
  goods_sonorder?: string
}

/** Searches orders that the server couldn't credit to a user, and lets the current user claim them. */
export function useRetrieval() {
  const number = ref('')
  /** `undefined` until a search has succeeded. */
  const found = ref<FoundOrder[]>()
  const { busy, once } = useOnce<'search' | 'claim'>()

  /** Shows a toast while a call runs, and one for its outcome. Returns the reply if the call has succeeded. */
  async function withToasts<T>(waiting: string, done: string, call: Promise<ServerReply<T> | undefined>) {
    toast.hide()
    const loading = toast.loading(waiting)
    const reply = await call
    loading.close()
    if (reply?.code === 1) {
      toast.success(done, 1000)
      return reply
    }
    if (reply) toast.fail(reply.msg)
  }

  const search = () =>
    once('search', async () => {
      const call = askFully<FoundOrder[]>('retrieve_order/index', { order: number.value })
      const reply = await withToasts('查询中...', '查找成功', call)
      if (reply) found.value = Array.isArray(reply.data) ? reply.data : []
    })

  const claim = (order: FoundOrder) =>
    once('claim', async () => {
      const fields = { order: number.value, sonorder: order.goods_sonorder }
      if (await withToasts('认领中...', '认领成功', callServer('retrieve_order/retrieve', fields))) order.uid = uid()
    })

  return reactive({ number, found, busy, search, claim })
}
