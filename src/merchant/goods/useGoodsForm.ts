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

/** Fills a picture field with pictures that the server has. */
const put = (pictures: Pictures, addresses: string[]) =>
  (pictures.list = addresses.filter(Boolean).map((address) => ({ address, shown: ImgPathFormat(address) })))

/** Removes pictures that the server has deleted. It deletes uploads after a day if they weren't saved with a form. */
async function removeDeleted(pictures: Pictures) {
  for (const picture of pictures.list) {
    const answer = await fetch(picture.shown, { method: 'HEAD', cache: 'no-store' }).catch(() => undefined)
    if (answer?.status === 404) pictures.remove(picture)
  }
}

/** The form for a merchant's goods: new ones, or the ones with this id. */
export function useGoodsForm(kind: StoreKind, id: Value) {
  const terms = termsOf(kind)
  const form = reactive(formOf())
  const main = usePictures('goodsEdit', 1)
  const others = usePictures('goodsEdit', mostPictures)

  /** The server's record. Fields that aren't in the form are sent back unchanged. */
  let record: Plain = { shop_id: stored('shopId'), store_id: shopSetting(kind, 'StoreId') }

  const draft = useDraft(
    `${kind} ${id}`,
    () => ({ form: { ...form }, pictures: [main.addresses, others.addresses], stock: formOf(record).stock }),
    ({ form: typed, pictures, stock }) => {
      // If the merchant hasn't changed the stock, the present stock counts: goods may have been sold since the draft
      // was stored.
      Object.assign(form, typed, typed.stock === stock && { stock: form.stock })
      put(main, pictures[0])
      put(others, pictures[1])
      void removeDeleted(main)
      void removeDeleted(others)
    },
  )

  /** Sets the commission rate according to the operator's present rules. */
  function applyRate() {
    const isTooLow = terms.mode === '2' && Number(form.commission) < terms.rate
    if (terms.mode === '1' || isTooLow) form.commission = String(terms.rate)
  }

  function fill() {
    Object.assign(form, formOf(record))
    applyRate()
    put(main, [String(record.img ?? '')])
    put(others, String(record.image ?? '').split(separator))
  }

  const resource = useResource<Plain>(
    url,
    { shoptype: kind, goods_id: id },
    {
      method: 'POST',
      start: id ? 'now' : 'call',
      once: true,
      missing: '商品不存在',
      onData(goods) {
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

  /** Changes the supply price or the commission, and with it the price. */
  function setPart(part: 'supply_price' | 'commission', value: string) {
    if (form[part] === value) return
    form[part] = value
    reprice(form)
  }

  // With `post` the field is drawn with the typed value first. Otherwise it wouldn't notice that the value was limited.
  for (const source of ['balance', 'integral'] as const) {
    const field = `${source}_bai` as const
    const limit = (typed: string) => void (form[field] = capped(form, typed, terms[source].share))
    watch(() => form[field], limit, { flush: 'post' })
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

  function submit() {
    const problem = objection(form, terms)
    if (problem) H.toast(problem)
    else void save()
  }

  /** The range of prices that the merchant can choose. */
  const range = computed(() => {
    const least = leastPrice(form)
    return least ? `￥${fromCents(least)} - ￥${fromCents(least + 100)}` : ''
  })

  if (!id) {
    applyRate()
    draft.start()
  }

  return {
    form: form as GoodsForm,
    main,
    others,
    terms,
    range,
    resource,
    setPart,
    isComplete,
    isBusy,
    submit,
    isRestored: draft.isRestored,
    discard,
  }
}
