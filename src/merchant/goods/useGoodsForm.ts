import { computed, reactive, watch } from 'vue'
import { fromCents, stored, useResource, type Value } from '@/core'
import { H, type Plain } from '@/engine/page'
import { ImgPathFormat, usePictures, useSave, type Pictures } from '@/kit'
import { shopSetting, type StoreKind } from '../store'
import { capped, fieldsOf, formOf, leastPrice, objection, reprice, termsOf, type GoodsForm } from './form'
import { useDraft } from './useDraft'

const url = 'Mall_Merchant_Goods/edit'
const separator = '##'

const mostPictures = 5

/** Shows pictures that the server has already. */
const put = (pictures: Pictures, addresses: string[]) =>
  (pictures.list = addresses.filter(Boolean).map((address) => ({ address, shown: ImgPathFormat(address) })))

/** The server keeps pictures for a day only that no record names: who left the form for longer chooses them anew. */
async function leaveOutLost(pictures: Pictures) {
  for (const picture of pictures.list) {
    const answer = await fetch(picture.shown, { method: 'HEAD', cache: 'no-store' }).catch(() => undefined)
    if (answer?.status === 404) pictures.remove(picture)
  }
}

/** Goods of a shop while their merchant fills them in: new ones, or those with this id. */
export function useGoodsForm(kind: StoreKind, id: Value) {
  const terms = termsOf(kind)
  const form = reactive(formOf())
  const main = usePictures('goodsEdit', 1)
  const others = usePictures('goodsEdit', mostPictures)

  /** The record as it came. What the form has no field for goes back unchanged. */
  let record: Plain = { shop_id: stored('shopId'), store_id: shopSetting(kind, 'StoreId') }

  const draft = useDraft(
    `${kind} ${id}`,
    () => ({ form: { ...form }, pictures: [main.addresses, others.addresses], stock: formOf(record).stock }),
    ({ form: typed, pictures, stock }) => {
      // What was sold since then is gone, unless the merchant had typed another number.
      Object.assign(form, typed, typed.stock === stock && { stock: form.stock })
      put(main, pictures[0])
      put(others, pictures[1])
      void leaveOutLost(main)
      void leaveOutLost(others)
    },
  )

  /** The rate that holds when goods are saved today, whatever it was. */
  function settleRate() {
    const isTooLow = terms.mode === '2' && Number(form.commission) < terms.rate
    if (terms.mode === '1' || isTooLow) form.commission = String(terms.rate)
  }

  function fill() {
    Object.assign(form, formOf(record))
    settleRate()
    put(main, [String(record.img ?? '')])
    put(others, String(record.image ?? '').split(separator))
  }

  const known = useResource<Plain>(
    url,
    { shoptype: kind, goods_id: id },
    {
      method: 'POST',
      start: id ? 'now' : 'call',
      once: true,
      missing: '商品不存在',
      onLook(goods) {
        record = { ...record, ...goods }
        fill()
        draft.start()
      },
    },
  )

  function discard() {
    draft.forget()
    fill()
    draft.start()
  }

  /** Changes what the price is made of, and the price with it. */
  function setPart(part: 'supply_price' | 'commission', value: string) {
    if (form[part] === value) return
    form[part] = value
    reprice(form)
  }

  // The field shows what was typed before it shows what is allowed; otherwise it wouldn't notice the difference.
  for (const purse of ['balance', 'integral'] as const) {
    const field = `${purse}_bai` as const
    const keepWithin = (typed: string) => void (form[field] = capped(form, typed, terms[purse].share))
    watch(() => form[field], keepWithin, { flush: 'post' })
  }

  const isComplete = computed(
    () =>
      Number(form.cid) > 0 &&
      Number(form.price) > 0 &&
      Number(form.discount_price) > 0 &&
      !main.isBusy &&
      !others.isBusy,
  )

  const { isBusy, save } = useSave(
    url,
    () => ({
      shoptype: kind,
      type: 1,
      ...(id && { goods_id: id }),
      list: {
        ...record,
        ...fieldsOf(form),
        img: main.addresses[0] ?? '',
        image: others.addresses.join(separator),
        status: 2,
      },
    }),
    { done: draft.forget, stay: 500 },
  )

  function submission() {
    const problem = objection(form, terms)
    if (problem) H.toast(problem)
    else void save()
  }

  /** Between which prices the merchant may choose. */
  const range = computed(() => {
    const least = leastPrice(form)
    return least ? `￥${fromCents(least)} - ￥${fromCents(least + 100)}` : ''
  })

  if (!id) {
    settleRate()
    draft.start()
  }

  return {
    form: form as GoodsForm,
    main,
    others,
    terms,
    range,
    known,
    setPart,
    isComplete,
    isBusy,
    submission,
    isRestored: draft.isRestored,
    discard,
  }
}
