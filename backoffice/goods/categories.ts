import { absolute, bannerAddress, iconAddress } from '../core/addresses.ts'
import { endpoints, ok, type Call } from '../endpoints.ts'
import { goodsOf } from '../mall/goods.ts'
import { tradeGroups } from '../mall/tables/trades.ts'
import { goodsOn } from './catalogue.ts'
import { platformOf } from './platforms.ts'
import { categories } from './tables/index.ts'

/** A category with what it is divided into, whatever is sold in it. */
interface Branch {
  id: number
  name: string
  icon: string
  child: Branch[]
}

const platformTree: Branch[] = categories.map(({ id, name, children }) => ({
  id,
  name,
  icon: children[0].kinds[0].icons[0],
  child: children.map((subcategory) => ({
    id: subcategory.id,
    name: subcategory.name,
    icon: subcategory.kinds[0].icons[0],
    child: subcategory.kinds.map((kind) => ({ id: kind.id, name: kind.name, icon: kind.icons[0], child: [] })),
  })),
}))

const localTree: Branch[] = tradeGroups.map(({ id, name, trades }) => ({
  id,
  name,
  icon: trades[0].offers[0].icon,
  child: trades.map((trade) => ({ id: trade.id, name: trade.name, icon: trade.offers[0].icon, child: [] })),
}))

/** The categories in which a platform, the mall or the local shops have something. */
function treeOf(type: string | undefined): Branch[] {
  if (type === 'o2o') return localTree
  const filled = new Set(
    type === 'mall'
      ? goodsOf('Z').flatMap((goods) => goods.categories)
      : goodsOn(platformOf(type)).flatMap(({ category, subcategory, kind }) => [category.id, subcategory.id, kind.id]),
  )
  return platformTree.filter(({ id }) => filled.has(id))
}

const find = (tree: Branch[], id: number): Branch | undefined =>
  tree.find((branch) => branch.id === id) ?? tree.flatMap(({ child }) => find(child, id) ?? []).at(0)

const record = ({ siteUrl }: Call, { id, name, icon }: Branch) => ({
  id,
  name,
  app_icon: absolute(siteUrl, iconAddress(icon)),
})

export const goodsCategories = endpoints({
  'goods_cate/cateAll': (call) =>
    ok(
      treeOf(call.fields.type).map((branch) => ({
        ...record(call, branch),
        child: branch.child.map((one) => record(call, one)),
      })),
    ),

  /** What a category is divided into, and its banner. */
  'goods_cate/cateNext'(call) {
    const branch = find(treeOf(call.fields.apitype), Number(call.fields.cid))
    if (!branch) return ok({ banner: '', cateList: [] })
    const banner = bannerAddress({
      title: branch.name,
      subtitle: '先领券再下单，单单有返利',
      emoji: branch.icon,
      hue: (branch.id * 47) % 360,
    })
    return ok({ banner: absolute(call.siteUrl, banner), cateList: branch.child.map((one) => record(call, one)) })
  },
})
