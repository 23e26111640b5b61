import { computed, ref } from 'vue'
import { ask, latest, pelDoajaxRequestVux, toCents, type Value } from '@/core'
import { paramOf, parseJson } from '@/engine/page'
import type { VariantChoice } from '../goods/record'
import { inWords, variantOf, type VariantGroup, type VariantRecord } from './variants'

interface Choices {
  goods: { img: string; attr: VariantGroup[] }
  attr: VariantRecord[]
}

/** Goods, or a line with goods in a cart or an order. */
interface VariantGoods {
  id?: Value
  goods_id?: Value
  /** In a cart, what was chosen: a JSON text. */
  goods_attr?: string
  /** In an order the same in words; of goods, what there is to choose. */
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
  /** `mall` or `o2o`; of a line in a cart 1 or 2. */
  type: Value
  /** Who asks: 1 a line of a cart, 2 the page of the goods, 3 an exchange. */
  apiType: 1 | 2 | 3
  /** What was chosen before, one value for each group. */
  goodsAttr?: string[]
}

/**
 * The variants of the goods that the popup was opened for: which is chosen, what it costs, and what the user earns by it.
 * `mode` tells who asks: 1 a line of a cart, 2 the page of the goods, 3 an exchange.
 */
export function useVariants(mode: number) {
  const { content, type, goodsAttr } = paramOf('mall/mall-goods-attr')
  const isLocal = type === 'o2o' || Number(type) === 2
  const earlier: unknown = mode === 1 ? parseJson(content.goods_attr ?? '') : goodsAttr

  const choices = ref<Choices>()
  const chosen = ref<string[]>([])
  /** The groups in which something was tapped, in that order. */
  const tapped: number[] = []

  const price = ref<Value>(content.goods_price || content.discount_price || '0.00')
  const stock = ref<Value>(content.stock || 0)
  const commission = ref<Value>(content.commission || 0)
  const higher = ref<Value>(content.commission_sub?.[0] || 0)

  const variant = computed(() => choices.value && variantOf(choices.value.attr, chosen.value))

  /** An exchange moves no money: it is for what costs the same by now. */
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
    chosen.value = choices.value.goods.attr.map((_, place) => (Array.isArray(earlier) && earlier[place]) || '')
    takeVariant()
  }

  /** Price and stock of what is chosen; those of the last variant stay while there is none. */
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

  async function choose(place: number, value: string) {
    chosen.value[place] = value
    if (!tapped.includes(place)) tapped.push(place)
    takeVariant()
    if (mode !== 2) return
    const reply = await earningsOf(chosen.value.map((one) => `|${one}`).join(''))
    if (reply?.code !== 1) return
    commission.value = reply.data.commission
    higher.value = reply.data.commission_sub?.[0] ?? 0
  }

  /** What the page that asked is told. */
  const choice = (): VariantChoice => ({
    attr: chosen.value,
    fullAttr: inWords(choices.value?.goods.attr ?? [], chosen.value, tapped),
    price: price.value,
    stock: stock.value,
    commission: commission.value,
    commission_sub: higher.value,
  })

  return { isLocal, choices, chosen, price, stock, commission, isAvailable, hasOtherPrice, load, choose, choice }
}
