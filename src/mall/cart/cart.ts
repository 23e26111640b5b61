import { computed, reactive } from 'vue'
import { H, on, parseJson, type Plain } from '@/engine/page'
import {
  choose,
  fromCents,
  isInFront,
  keepFresh,
  latest,
  openPage,
  pelDoajaxRequestVux,
  send,
  forgetAttempts,
  toCents,
  uid,
  useOptimistic,
  type Value,
} from '@/core'
import { askQuantity, toast, useOnce, useSelection, useSubmit, type GoodsLine, type LoadState } from '@/kit'

/** 1: the cart of the mall. 2: the cart of the local shops. */
type CartNumber = 1 | 2

export interface CartLine extends GoodsLine {
  id: Value
  goods_id: Value
  store_id: Value
  title: string
  img: string
  /** The chosen values as JSON. Empty for goods without variants. */
  goods_attr: string
  /** 0: the goods have no variants. */
  isModel: Value
  total_num: number
  goods_price: Value
  levelName?: string
  commission?: Value
}

export interface CartStore {
  id: Value
  shop_name: string
  shop_logo: string
  /** 0: the store offers no coupons. */
  isCoupon: Value
}

interface CartReply {
  data: CartLine[]
  store: CartStore[]
}

export const choiceOf = ({ goods_attr }: CartLine) => `套餐类型：${(parseJson<string[]>(goods_attr) ?? []).join(' ')}`

/** The limits of a line as a text: the lowest member level, and the most pieces that a user may buy. */
export function limitOf({ levelName, quota }: CartLine, cart: CartNumber): string {
  const level = levelName ? `该商品${levelName}等级及以上可以购买` : ''
  const count = cart === 1 && Number(quota) > 0 ? `该商品限制购买${quota}次` : ''
  return [level, count].filter(Boolean).join(',')
}

/** Groups the lines by store, in the server's order of the stores. */
const byStore = (lines: CartLine[], stores: CartStore[]) =>
  stores
    .map((store) => ({ store, lines: lines.filter((line) => String(line.store_id) === String(store.id)) }))
    .filter(({ lines }) => lines.length > 0)

/** One of the user's two carts. The user selects lines to buy them, delete them or save them as favourites. */
export function useCart(cart: CartNumber) {
  const { busy, once } = useOnce<string>()
  const state = reactive({
    lines: [] as CartLine[],
    stores: [] as CartStore[],
    loadState: 'loading' as LoadState,
    /** The server's message if it refused to send the cart, for example because it is busy. */
    refusal: '',
  })

  const groups = computed(() => byStore(state.lines, state.stores))
  const selection = useSelection(
    () => state.lines,
    ({ id }) => id,
  )
  const selected = computed(() => groups.value.flatMap(({ lines }) => lines.filter((line) => selection.has([line]))))
  const total = computed(() =>
    fromCents(selected.value.reduce((sum, line) => sum + toCents(line.goods_price) * line.total_num, 0)),
  )

  const fetchCart = latest(() => pelDoajaxRequestVux<CartReply>('o2o_mall_cart/index', 'GET', { type: cart }))

  /** The number of pieces in each line, by the line's id. The user can change it. */
  const counts = new Map<Value, ReturnType<typeof useOptimistic<number>>>()

  function countOf({ id, total_num }: CartLine) {
    const line = { id, apitupe: cart, type: 1 }
    const count =
      counts.get(id) ?? useOptimistic(`cart ${id}`, Number(total_num), (nums) => changeCount({ ...line, nums }))
    counts.set(id, count)
    count.learn(Number(total_num))
    return count
  }

  /**
   * Saves a new number of pieces. Then the cart is loaded again, because the earnings of a line depend on the number.
   */
  async function changeCount(line: Plain) {
    const reply = await send('o2o_mall_cart/modifyAmount', line)
    void load()
    return reply
  }

  let saved: Promise<unknown> = Promise.resolve()

  function setCount({ id }: CartLine, count: number) {
    saved = Promise.all([saved, counts.get(id)!.want(count)])
  }

  /** Selected lines stay selected if they are still in the cart. */
  async function load() {
    const reply = await fetchCart()
    const isShown = ['known', 'missing'].includes(state.loadState)
    tellOutcome(reply !== undefined || !uid())
    if (!reply) return void (isShown || (state.loadState = uid() ? 'silent' : 'closed'))
    const { data = [], store = [] } = (reply.code === 1 && reply.data) || {}
    state.lines = data.map((line) => reactive({ ...line, total_num: countOf(line).wanted }))
    state.refusal = reply.code === 1 ? '' : reply.msg
    Object.assign(state, { stores: store, loadState: data.length ? 'known' : 'missing' })
    // The user sees the current cart now. If they add the same goods again, they want more of them, even if the answer
    // to an earlier call was lost.
    if (!state.refusal) forgetAttempts('o2o_details/addShopCart')
  }

  async function typeCount(line: CartLine) {
    if ((await askQuantity(line, cart)) === undefined) return
    H.toast('修改成功')
    await load()
  }

  async function changeVariant(line: CartLine) {
    const question = { content: line, type: cart, apiType: 1 } as const
    if (await choose('mall/mall-goods-attr', question, { name: 'attrAlert' })) await load()
  }

  /**
   * Waits until the new numbers are saved. If the user has opened another page by then, the settlement page doesn't
   * open.
   */
  const { isBusy: isSettling, submit: settle } = useSubmit(async () => {
    await saved
    if (!isInFront() || !selected.value.length) return
    openPage(cart === 1 ? 'mall/pay-mall' : 'o2o/pay-o2o', { type: 'cart', cartId: ids() })
  })

  /** The ids of the selected lines, as the server expects them: with a comma after each. */
  const ids = () => selected.value.map(({ id }) => `${id},`).join('')

  const change = (url: 'o2o_mall_cart/del' | 'o2o_mall_cart/collection') =>
    once(url, async () => {
      const changed = selected.value.map(({ id }) => id)
      const reply = await send(url, { id: ids(), type: cart }, 'GET')
      if (!reply) return
      toast.success(reply.msg)
      if (url !== 'o2o_mall_cart/del') return
      state.lines = state.lines.filter(({ id }) => !changed.includes(id))
      await load()
    })

  on('siteSuccess', load)
  // Orders remove lines from the cart, and goods pages add some.
  const tellOutcome = keepFresh(load)
  void load()

  return reactive({
    cart,
    state,
    groups,
    selection,
    selected,
    total,
    busy,
    isSettling,
    ids,
    load,
    setCount,
    typeCount,
    changeVariant,
    change,
    settle,
  })
}

export type Cart = ReturnType<typeof useCart>
