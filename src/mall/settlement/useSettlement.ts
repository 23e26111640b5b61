import { computed, reactive } from 'vue'
import { H } from '@/engine/page'
import { fullAddress, useAddressBook, type AddressRecord } from '@/accounts'
import {
  choose,
  fromCents,
  isOn,
  keepFresh,
  latest,
  pelDoajaxRequestVux,
  pelDoisNullVux,
  setting,
  toCents,
  uid,
  type Value,
} from '@/core'
import { askQuantity, type LoadState, type PayWay } from '@/kit'
import type { CouponsParam } from '../coupons/coupons'
import { contextOf, type SalesContext } from '../goods/record'
import type { ShopKind } from '../orders/payment'
import {
  amountsOf,
  atLocalShop,
  deductible,
  isOrderable,
  isSame,
  offersBalance,
  offersPoints,
  tooMany,
  withCount,
  type SettlementLine,
} from './lines'

/** The parameters of a settlement page: lines of the cart, or goods from their own page. */
export interface SettlementParam extends Partial<SalesContext> {
  type?: 'details' | 'cart'
  /** The ids of the lines in the cart. A comma follows each. */
  cartId?: string
  id?: Value
  /** The chosen value of each group. Empty for goods without variants. */
  attr?: string[] | string
  num?: Value
  price?: Value
}

interface Reply {
  lists: SettlementLine[]
  /** 1: the mall accepts payments from the balance. */
  balance?: Value
  /** 1: the mall accepts points. */
  integral?: Value
  /** The value of a point in yuan. */
  inte: Value
  score: Value
  money: Value
  address?: AddressRecord | ''
}

/** What the buyer is about to order: goods, address and deductions. All of it can still be changed. */
export function useSettlement(kind: ShopKind, param: SettlementParam) {
  const { type, cartId = '', id = '', num = 1, price = '' } = param
  const attr = Array.isArray(param.attr) ? param.attr : []
  const isCart = type === 'cart'
  const isLocal = kind === 'o2o'
  const { alipay, wxpay } = setting()

  const state = reactive({
    loadState: 'loading' as LoadState,
    lines: [] as SettlementLine[],
    address: undefined as AddressRecord | undefined,
    inte: 0 as Value,
    score: 0 as Value,
    money: 0 as Value,
    /** Whether the buyer can pay from the balance. */
    hasBalance: false,
    /** Whether the buyer can pay with points. */
    hasPoints: false,
    usesBalance: false,
    usesPoints: false,
    /** The state of the amounts for the chosen address. `lost`: they couldn't be loaded. */
    reckoning: 'asked' as 'asked' | 'known' | 'lost',
    way: (!isOn(alipay) && isOn(wxpay) ? 2 : 1) as PayWay,
  })

  const orderable = computed(() => state.lines.filter(isOrderable))
  const amounts = computed(() => amountsOf(orderable.value, { balance: state.usesBalance, points: state.usesPoints }))

  const fetchSettlement = latest(async (addressId: Value) => ({
    reply: await pelDoajaxRequestVux<Reply>(`${kind}_order_settlement`, 'POST', {
      type: isCart ? 1 : 2,
      goodsId: cartId,
      addressId,
      // Keeps a number of pieces that was changed before there was an address.
      listId: id,
      listAttr: attr,
      listNumber: isCart ? '' : (state.lines[0]?.total_num ?? num),
      listPrice: price,
    }),
  }))

  const tellOutcome = keepFresh(() => state.loadState === 'known' || load())

  async function load() {
    state.reckoning = 'asked'
    const answer = await fetchSettlement(state.address?.id ?? '')
    // The buyer has chosen another address in the meantime.
    if (!answer) return
    const { reply } = answer
    tellOutcome(reply !== undefined || state.loadState === 'known' || !uid())
    state.reckoning = reply?.code === 1 ? 'known' : 'lost'
    if (!reply) {
      if (state.loadState === 'known') H.toast('网络不给力，请重新计算运费')
      else state.loadState = uid() ? 'silent' : 'closed'
      return
    }
    if (reply.code !== 1) {
      H.toast(reply.msg)
      if (state.loadState !== 'known') state.loadState = 'missing'
      return
    }
    const { lists, balance, integral, address, inte, score, money } = reply.data
    state.lines = lists.map((line) => {
      const before = state.lines.find((other) => isSame(other, line))
      const { spent, remark, pickUp = isOn(line.is_goshop), total_num } = before ?? {}
      const merged = { ...line, total_num: Number(line.total_num), spent, remark }
      return isLocal ? atLocalShop(merged, { pickUp, total_num: total_num ?? merged.total_num }) : merged
    })
    Object.assign(state, { inte, score, money, loadState: 'known' })
    if (address) state.address = address
    state.hasBalance ||= !pelDoisNullVux(balance) && lists.some(offersBalance)
    state.hasPoints ||= !pelDoisNullVux(integral) && lists.some(offersPoints)
  }

  function setCount(line: SettlementLine, count: number) {
    const changed = isLocal ? atLocalShop(line, { total_num: count }) : withCount(line, count, state.address?.province)
    Object.assign(line, changed)
  }

  const togglePickUp = (line: SettlementLine) => void Object.assign(line, atLocalShop(line, { pickUp: !line.pickUp }))

  const whyNot = (line: SettlementLine, count: number) => tooMany(orderable.value, line, count)

  async function typeCount(line: SettlementLine) {
    const count = await askQuantity(line)
    if (count === undefined) return
    const refusal = whyNot(line, count)
    if (refusal) return H.toast(refusal)
    setCount(line, count)
    H.toast('修改成功')
  }

  /** Each coupon can be used for one line only. */
  async function chooseCoupon(line: SettlementLine) {
    const others = state.lines.flatMap((other) => (other !== line && other.spent?.hold_id) || [])
    const param: CouponsParam = { shopType: kind, type: 'order', holdids: others.join(), goodsId: line.goods_id }
    const answer = await choose('mall/mall-shop-coupon', param, { name: 'attrAlert' })
    if (answer) line.spent = answer.coupon
  }

  const chooseAddress = useAddressBook(
    () => state.address,
    (chosen) => {
      state.address = chosen
      if (chosen) void load()
    },
  )

  function toggleBalance() {
    const isEnough = toCents(state.money) >= deductible(orderable.value).balance
    if (!isEnough) H.toast('余额不足')
    state.usesBalance = isEnough && !state.usesBalance
  }

  function togglePoints() {
    const worth = toCents(Number(state.score) * Number(state.inte))
    const isEnough = worth >= deductible(orderable.value).points
    if (!isEnough) H.toast('积分不足')
    state.usesPoints = isEnough && !state.usesPoints
  }

  /**
   * The fields for the order. The server calculates the amounts itself, and compares them with those that the buyer has
   * seen.
   */
  function orderFields() {
    const text = (value: unknown) => String(value ?? '')
    const orderData = orderable.value.map((line) => ({
      good_id: text(line.goods_id),
      good_num: text(line.total_num),
      remark: text(line.remark),
      couponid: text(line.spent?.id),
      holdid: text(line.spent?.hold_id),
      goods_attr: text(line.goods_attr),
      balancebai: text(line.balance_bai),
      integralbai: text(line.integral_bai),
      goods_price: text(line.goods_price),
      postage: text(line.postage),
      ...(isLocal && { isgoshop: line.pickUp ? '1' : '0' }),
    }))
    const { name, mobile } = state.address!
    const { aid: anchorId, sessionId: recordId, videoId } = contextOf(param)
    return {
      address_man: name,
      address_site: fullAddress(state.address!),
      address_mobile: mobile,
      orderData,
      goodsId: cartId,
      moneyStatus: Number(state.usesBalance),
      scoreStatus: Number(state.usesPoints),
      anchorId,
      recordId,
      videoId,
    }
  }

  void load()

  return reactive({
    state,
    isCart,
    isLocal,
    orderable,
    amounts,
    blocked: computed(() => state.lines.filter((line) => !isOrderable(line))),
    due: computed(() => fromCents(amounts.value.due)),
    load,
    setCount,
    togglePickUp,
    whyNot,
    typeCount,
    chooseCoupon,
    chooseAddress,
    toggleBalance,
    togglePoints,
    orderFields,
  })
}

export type Settlement = ReturnType<typeof useSettlement>
