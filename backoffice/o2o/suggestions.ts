import { endpoints, ok } from '../endpoints.ts'
import { suggestionsFrom } from '../goods/words.ts'
import { openingGoods } from '../wares/shelves.ts'
import { tradeGroups } from '../goods/tables/trades.ts'

/** What people look for nearby: a trade, something that it offers, or a chain that they know. */
const nearby = tradeGroups
  .flatMap(({ trades }) => trades)
  .flatMap(({ name, offers, chains }) => [name, ...offers.map(({ title }) => title), ...chains])

/** And in the mall: a sort of goods, or one with what it is praised for. */
const inMall = openingGoods.Z.flatMap(({ sort }) =>
  sort ? [sort.kind.name, ...sort.kind.boasts.map((boast) => boast + sort.kind.name)] : [],
)

export const mallSuggestions = endpoints({
  'mall_goods_list/suggest': ({ fields: { apitype, keywords = '' } }) =>
    ok(suggestionsFrom(apitype === 'o2o' ? nearby : inMall, keywords)),
})
