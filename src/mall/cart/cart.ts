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
import { askQuantity, toast, useOnce, useSelection, useSubmit, type GoodsLine, type PageStand } from '@/kit'

/** 1: goods of the mall. 2: goods of shops nearby. */
type CartNumber = 1 | 2

export interface CartLine extends GoodsLine {
  id: Value
  goods_id: Value
  store_id: Value
  title: string
  img: string
  /** The chosen values as JSON text; empty for goods without variants, whose `isModel` is 0. */
  goods_attr: string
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
  /** 0: no coupons to take. */
  isCoupon: Value
}

interface CartReply {
  data: CartLine[]
  store: CartStore[]
}

export const choiceOf = ({ goods_attr }: CartLine) => `套餐类型：${(parseJson<string[]>(goods_attr) ?? []).join(' ')}`

/** What isn't told about a line elsewhere: who may buy the goods, and how many. */
export function limitOf({ levelName, quota }: CartLine, cart: CartNumber): string {
  const level = levelName ? `该商品${levelName}等级及以上可以购买` : ''
  const count = cart === 1 && Number(quota) > 0 ? `该商品限制购买${quota}次` : ''
  return [level, count].filter(Boolean).join(',')
}

/** The lines of each store, in the order in which the server tells them. */
const byStore = (lines: CartLine[], stores: CartStore[]) =>
  stores
    .map((store) => ({ store, lines: lines.filter((line) => String(line.store_id) === String(store.id)) }))
    .filter(({ lines }) => lines.length > 0)

/** One of the user's two carts. What is ticked is bought, deleted or saved. */
export function useCart(cart: CartNumber) {
  const { busy, once } = useOnce<string>()
  const state = reactive({
    lines: [] as CartLine[],
    stores: [] as CartStore[],
    stand: 'loading' as PageStand,
    /** What a server says that doesn't tell the cart: it may be too busy. */
    refusal: '',
  })

  const groups = computed(() => byStore(state.lines, state.stores))
  const selection = useSelection(
    () => state.lines,
    ({ id }) => id,
  )
  const ticked = computed(() => groups.value.flatMap(({ lines }) => lines.filter((line) => selection.has([line]))))
  const total = computed(() =>
    fromCents(ticked.value.reduce((sum, line) => sum + toCents(line.goods_price) * line.total_num, 0)),
  )

  const fetchCart = latest(() => pelDoajaxRequestVux<CartReply>('o2o_mall_cart/index', 'GET', { type: cart }))

  /** How many of each line the buyer wants. */
  const counts = new Map<Value, ReturnType<typeof useOptimistic<number>>>()

  function countOf({ id, total_num }: CartLine) {
    const line = { id, apitupe: cart, type: 1 }
    const count =
      counts.get(id) ?? useOptimistic(`cart ${id}`, Number(total_num), (nums) => changeCount({ ...line, nums }))
    counts.set(id, count)
    count.learn(Number(total_num))
    return count
  }

  /** What the buyer earns by a line goes by its number. */
  async function changeCount(line: Plain) {
    const reply = await send('o2o_mall_cart/modifyAmount', line)
    void load()
    return reply
  }

  let saved: Promise<unknown> = Promise.resolve()

  function setCount({ id }: CartLine, count: number) {
    saved = Promise.all([saved, counts.get(id)!.want(count)])
  }

  /** What was ticked stays so, as long as it is there. */
  async function load() {
    const reply = await fetchCart()
    const isShown = ['known', 'missing'].includes(state.stand)
    tellOutcome(reply !== undefined || !uid())
    if (!reply) return void (isShown || (state.stand = uid() ? 'silent' : 'closed'))
    const { data = [], store = [] } = (reply.code === 1 && reply.data) || {}
    state.lines = data.map((line) => reactive({ ...line, total_num: countOf(line).wanted }))
    state.refusal = reply.code === 1 ? '' : reply.msg
    Object.assign(state, { stores: store, stand: data.length ? 'known' : 'missing' })
    // Whoever has seen what is in it wants more of the same, even if no answer came to the last time.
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

  /** Whoever buys at once gets as many as they have just tapped, unless they look at something else by then. */
  const { isBusy: isSettling, submit: settle } = useSubmit(async () => {
    await saved
    if (!isInFront() || !ticked.value.length) return
    openPage(cart === 1 ? 'mall/pay-mall' : 'o2o/pay-o2o', { type: 'cart', cartId: ids() })
  })

  /** Ids travel with a comma after each. */
  const ids = () => ticked.value.map(({ id }) => `${id},`).join('')

  const change = (url: 'o2o_mall_cart/del' | 'o2o_mall_cart/collection') =>
    once(url, async () => {
      const reply = await send(url, { id: ids(), type: cart }, 'GET')
      if (!reply) return
      toast.success(reply.msg)
      if (url !== 'o2o_mall_cart/del') return
      state.lines = state.lines.filter((line) => !selection.has([line]))
      await load()
    })

  on('siteSuccess', load)
  // An order may have taken lines out, and a page of goods put some in.
  const tellOutcome = keepFresh(load)
  void load()

  return reactive({
    cart,
    state,
    groups,
    selection,
    ticked,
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
