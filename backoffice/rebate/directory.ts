/*
 * Answers the app's calls about rebate shops, from the lists and the search to one shop's details
 * and the link that credits a member's purchases. The shops are fixed data that is only read here.
 * Lists and details share `record`, which works out the rate for the caller's grade, so two users
 * can see different rates for one shop.
 */
import { absolute } from '../core/addresses.ts'
import { numbered } from '../core/numbered.ts'
import { endpoints, forUser, ok, refuse, type Call } from '../endpoints.ts'
import { page, pageWithin } from '../core/paging.ts'
import { shopUrl, trackingLink } from './links.ts'
import { rulesText } from './rules.ts'
import { bestRate, categories, findShop, logo, rebate, shops, type RebateShop } from './shops/index.ts'

/**
 * The id goes out as `plan_id` and comes back as `id` in `shopDetail` and as `pianid` in
 * `convertLink`.
 */
const record = (call: Call, shop: RebateShop) => ({
  plan_id: shop.id,
  name: shop.name,
  logo: logo(shop),
  commission_rate: rebate(call.user, bestRate(shop)),
  url: shopUrl(call, shop),
})

/** Whether the words are part of the shop's name, its slogan or the name of its category. */
const fits = ({ name, slogan, category }: RebateShop, words: string) =>
  [name, slogan, categories[category - 1].name].some((text) => text.includes(words))

export const directory = endpoints({
  'rebate_shop/cateList': () => ok(categories),

  'rebate_shop/index': (call) =>
    pageWithin(
      shops.filter(({ category }) => String(category) === call.fields.cid),
      call.fields,
      20,
      (shop) => record(call, shop),
    ),

  'rebate_shop/search'(call) {
    const words = (call.fields.keywords ?? '').trim()
    // Every text includes the empty string, so blank words would list all shops; they give an
    // empty page instead.
    return page(words ? shops.filter((shop) => fits(shop, words)) : [], {}, 50, (shop) => record(call, shop))
  },

  'rebate_shop/shopDetail'(call) {
    const shop = findShop(call.fields.id)
    if (!shop) return refuse('该商城暂未参与返利')
    return ok({
      ...record(call, shop),
      description: numbered(...shop.notes),
      commission_policy: shop.shelves.map(({ kind, rate }) => ({ cate: kind, commission: rebate(call.user, rate) })),
    })
  },

  /** Makes a tracking link of a shop's address. A tracking link stays as it is; other addresses are refused. */
  'rebate_shop/convertLink': forUser((call) => {
    const shop = findShop(call.fields.pianid)
    if (!shop) return refuse('该商城暂未参与返利')
    const link = trackingLink(call, shop, call.user)
    // Whole addresses are compared, so a link with another member's uid is refused.
    return [shopUrl(call, shop), link].includes(absolute(call.siteUrl, call.fields.url ?? ''))
      ? ok(link)
      : refuse('该链接不属于此商城')
  }),

  'rebate_shop/regularText': () => ok(rulesText),
})
