import { endpoints, ok, type Call } from '../endpoints.ts'
import { knowsShops, suggestionsFrom } from '../goods/words.ts'
import { goodsList } from '../mall/lists.ts'
import { openingGoods } from '../wares/shelves.ts'
import { tradeGroups } from '../goods/tables/trades.ts'

const trades = tradeGroups.flatMap((group) => group.trades)

/** Search words for local shops: trades, what they offer, and chains. */
const nearby = trades.flatMap(({ name, offers, chains }) => [name, ...offers.map(({ title }) => title), ...chains])

/** Search words for the mall: kinds of goods, alone and with their merits. */
const inMall = openingGoods.Z.flatMap(({ sort }) =>
  sort ? [sort.kind.name, ...sort.kind.boasts.map((boast) => boast + sort.kind.name)] : [],
)

const [mall, localShops] = ['3', '4']

/** The best sellers of the mall or of one shop. A search for their titles finds them. */
const bestSellers = (call: Call) =>
  goodsList(call, call.fields.type === mall ? 'Z' : 'O').map(
    ({ sort, title }) => sort?.kind.name ?? title.split(' ').at(-1)!,
  )

knowsShops((call) => {
  const { type, storeId } = call.fields
  if (type === mall || storeId) return bestSellers(call)
  if (type === localShops) return trades.map(({ name }) => name)
})

export const mallSuggestions = endpoints({
  'mall_goods_list/suggest': ({ fields: { apitype, keywords = '' } }) =>
    ok(suggestionsFrom(apitype === 'o2o' ? nearby : inMall, keywords)),
})
