import { ref } from 'vue'
import { noReply, pelDoajaxRequestVux, type Value } from '@/core'

/** Goods by whose sale the user earns. */
export interface EarningParam {
  id: Value
  /** The platform, as endpoints call it. */
  type?: string
  /** What the user earns with one sale, in yuan. */
  commission?: Value
  /** Why the goods are good; it may hold markup. */
  sintro?: string
  title?: string
}

/** What the server makes of goods for those who share them. */
export interface Material {
  /** The facts, how to get the app, the link for buying and the Taobao code; or the facts alone. */
  text: string | string[]
  link?: { title?: string }
  /** The poster, and the pictures of the goods. */
  images: string
  lunbo: string[]
}

export function useMaterial({ id, type = 'tb' }: EarningParam) {
  const material = ref<Material>()
  /** Why there is none. */
  const failure = ref('')

  async function load() {
    failure.value = ''
    const fields = { goodsid: id, type }
    const reply = await pelDoajaxRequestVux<Material>('goods_share/index', 'GET', fields)
    if (reply?.code === 1) material.value = reply.data
    else failure.value = reply?.msg || noReply
  }

  void load()
  return { material, failure, load }
}
