/*
 * Answers the requests for lists of goods. Most replies follow one path: a source of goods is
 * narrowed by the request's fields, cut into a page and turned into cards. The field specialtype
 * leads to sources with a form of their own, and without such a source selectedGoods takes over.
 * What the flash sale shows follows from the office's clock at the time of the call.
 */
import { allUsers } from '../accounts/users.ts'
import { material, materialTabs } from './materials.ts'
import { absolute } from '../core/addresses.ts'
import { endpoints, ok, type Endpoint } from '../endpoints.ts'
import { catalogue, isBargain } from './catalogue.ts'
import { own } from '../own.ts'
import { goodsWithMaterial, materialCard } from './material.ts'
import { page } from '../core/paging.ts'
import { hash } from '../core/random.ts'
import { card } from './records.ts'
import { chosen } from './search.ts'
import { currentSlot, goodsOfSlot, saleCard, slots, type Slot } from './seckill.ts'
import { selectedGoods } from './selections.ts'
import { videoCard, videoGoods } from './videos.ts'
import { noteSearch } from './words.ts'

const videoList: Endpoint = (call) =>
  page(chosen(videoGoods(call.fields.haodankuid), call.fields), call.fields, 20, (goods) => videoCard(call, goods))

/** The flash sale as the home page shows it: all slots, and goods of the running one. */
const saleNow: Endpoint = (call) => {
  // The labels in cate keep the order of these slots, so the index found for checkdate fits both
  // lists. The running slot is looked up by its id, which doesn't require the same object.
  const all = slots(call.office)
  const current = currentSlot(call.office)
  const goodslist = goodsOfSlot(current).slice(0, 10)
  return ok({
    seckillendtime: current.end,
    goodslist: goodslist.map((goods) => saleCard(call, goods, current)),
    cate: all.map(({ id, label }) => ({ id, date: label })),
    checkdate: all.findIndex(({ id }) => id === current.id),
    checkid: current.id,
  })
}

/** The anchors of live rooms. */
const anchors: Endpoint = ({ office, siteUrl }) =>
  ok(
    allUsers(office).flatMap(({ anchor, avatar, username }) =>
      anchor ? [{ aid: anchor.id, avatar: absolute(siteUrl, avatar), name: username }] : [],
    ),
  )

const materialList: Endpoint = (call) =>
  page(chosen(goodsWithMaterial, call.fields), call.fields, 20, (goods) => materialCard(call, goods))

/** Sources of page designs that are more than a selection of a platform's goods. */
const sources: Record<string, Endpoint> = {
  fastBuy: saleNow,
  live: anchors,
  liveMaterial: materialList,
  douHuo: videoList,
  video: videoList,
  material,
}

/**
 * Chosen once when the module loads, in the order of the catalogue.
 */
const bargains = catalogue.filter(isBargain).slice(0, 60)

/**
 * The start belongs to the slot and the end doesn't: at the second of `end` the slot is already
 * over.
 */
const slotState = ({ start, end }: Slot, now: number) => (now < start ? '即将开始' : now < end ? '热抢中' : '已开抢')

/**
 * The endpoints share sources and selectedGoods but read different fields, because the app asks
 * for similar lists in several ways.
 */
export const lists = endpoints({
  'goods_data/index': (call) => (own(sources, call.fields.specialtype) ?? selectedGoods)(call),

  'goods_list/index'(call) {
    // Fields arrive as text, hence '1'. Later pages belong to the same search and would count it
    // again.
    if (call.fields.page === '1') noteSearch(call.office, call.fields.keywords)
    return selectedGoods(call)
  },

  'tao_bao_special/index'(call) {
    // The order of these checks matters. Videos and material are answered even without a page; for
    // the rest, a missing page means that the app wants the tabs and not goods.
    const { office, fields } = call
    if (fields.specialtype === 'douHuo') return videoList(call)
    if (fields.material_id) return material(call)
    if (!fields.page) return ok(materialTabs(fields.specialtype))
    if (fields.specialtype !== 'fastBuy') return selectedGoods(call)

    // The id in the request is text, so the slot's id is converted first. A missing or unknown id
    // gives the running slot.
    const slot = slots(office).find(({ id }) => String(id) === fields.fastbuyid) ?? currentSlot(office)
    const reply = page(goodsOfSlot(slot), fields, 10, (goods) => saleCard(call, goods, slot))
    // A reply whose data is a text holds no goods and is passed on as it is. Otherwise the app
    // expects the goods inside an object here.
    return typeof reply.data === 'string' ? reply : ok({ goodslist: reply.data })
  },

  'tao_bao_special/taoContent': ({ office }) =>
    ok({
      list: slots(office).map((slot) => ({
        id: slot.id,
        date: slot.label,
        content: slotState(slot, office.seconds()),
      })),
      id: currentSlot(office).id,
    }),

  /** Goods that the app shows when it starts. They change each day, and differ between users. */
  'common/recommend'(call) {
    // The text holds the date without the time, so the choice stays the same until midnight in the
    // server's time zone.
    const day = new Date(call.office.now()).toDateString()
    // The remainder turns the hash into an index: with 60 bargains, a hash of 125 gives index 5.
    // All guests share one choice. The list of bargains must not be empty.
    return ok(card(call, bargains[hash(`${day} ${call.user?.uid ?? 'guest'}`) % bargains.length]))
  },
})
