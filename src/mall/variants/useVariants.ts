import { computed, ref } from 'vue'
import { ask, latest, pelDoajaxRequestVux, toCents, type Value } from '@/core'
import { paramOf, parseJson } from '@/engine/page'
import type { VariantChoice } from '../goods/record'
import { inWords, variantOf, type VariantGroup, type VariantRecord } from './variants'

interface Choices {
  goods: { img: string; attr: VariantGroup[] }
  attr: VariantRecord[]
}

/** Goods, or a line with goods of a cart or an order. */
interface VariantGoods {
  id?: Value
  goods_id?: Value
  /** In a cart the chosen values, as JSON. */
  goods_attr?: string
  /** In an order the chosen values as a text. For goods the groups of variants. */
  attr?: string | string[][]
  goods_price?: Value
  discount_price?: Value
  stock?: Value
  commission?: Value
  commission_sub?: Value[]
}

export interface VariantQuestion {
  title?: string
  content: VariantGoods
  /** `mall` or `o2o`. For a line of a cart 1 (mall) or 2 (local shops). */
  type: Value
  /** What opens the popup. 1: a line of the cart. 2: the goods page. 3: the form for an exchange. */
  apiType: 1 | 2 | 3
  /** The values that the user chose before, one for each group. */
  goodsAttr?: string[]
}

/**
 * The variants of goods: the chosen one, its price, and what the user earns by it. For `mode` see `apiType` of
 * `VariantQuestion`.
 */
export function useVariants(mode: number) {
  const { content, type, goodsAttr } = paramOf('mall/mall-goods-attr')
  const isLocal = type === 'o2o' || Number(type) === 2
  const earlier: unknown = mode === 1 ? parseJson(content.goods_attr ?? '') : goodsAttr

  const choices = ref<Choices>()
  const chosen = ref<string[]>([])
  /** The indexes of the groups in which the user has tapped a value, in the order of the taps. */
  const tapped: number[] = []

  const price = ref<Value>(content.goods_price || content.discount_price || '0.00')
  const stock = ref<Value>(content.stock || 0)
  const commission = ref<Value>(content.commission || 0)
  const nextLevelCommission = ref<Value>(content.commission_sub?.[0] || 0)

  const variant = computed(() => choices.value && variantOf(choices.value.attr, chosen.value))

  /**
   * Whether the chosen variant costs more or less than the bought one. Then an exchange isn't possible, as the buyer
   * can't pay or get a difference.
   */
  const hasOtherPrice = computed(() => {
    if (mode !== 3 || !variant.value) return false
    const { goods, attr: variants } = choices.value!
    const bought = variants.find(({ attr }) => inWords(goods.attr, attr) === content.attr)
    return bought !== undefined && toCents(variant.value.price) !== toCents(bought.price)
  })
  const isAvailable = computed(() => Number(variant.value?.stock) > 0 && !hasOtherPrice.value)

  async function load() {
    const line = mode === 1 ? { id: content.id, goods_id: content.goods_id } : { goods_id: content.id }
    choices.value = await ask<Choices>('o2o_mall_cart/goodsAttr', { ...line, type: isLocal ? 2 : 1 })
    if (!choices.value) return
    chosen.value = choices.value.goods.attr.map((_, index) => (Array.isArray(earlier) && earlier[index]) || '')
    takeVariant()
  }

  /**
   * Shows the price and the stock of the chosen variant. If no variant fits the chosen values, the former ones stay.
   */
  function takeVariant() {
    if (variant.value) [price.value, stock.value] = [variant.value.price, variant.value.stock]
  }

  const earningsOf = latest((attr: string) =>
    pelDoajaxRequestVux<{ commission: Value; commission_sub?: Value[] }>('o2o_details/newRisemoney', 'GET', {
      goods_id: content.id,
      type,
      attr,
    }),
  )

  async function choose(index: number, value: string) {
    chosen.value[index] = value
    if (!tapped.includes(index)) tapped.push(index)
    const formerPrice = price.value
    takeVariant()
    if (mode !== 2) return
    // The earnings at another price aren't known until the reply has come.
    if (price.value !== formerPrice) commission.value = nextLevelCommission.value = 0
    const reply = await earningsOf(chosen.value.map((text) => `|${text}`).join(''))
    if (reply?.code !== 1) return
    commission.value = reply.data.commission
    nextLevelCommission.value = reply.data.commission_sub?.[0] ?? 0
  }

  /** The answer for the page that opened the popup. */
  const choice = (): VariantChoice => ({
    attr: chosen.value,
    fullAttr: inWords(choices.value?.goods.attr ?? [], chosen.value, tapped),
    price: price.value,
    stock: stock.value,
    commission: commission.value,
    commission_sub: nextLevelCommission.value,
  })

  return { isLocal, choices, chosen, price, stock, commission, isAvailable, hasOtherPrice, load, choose, choice }
}
