/*
 * Answers the app's requests for categories of goods: `cateAll` gives the branches with their
 * children, `cateNext` the children of one branch with a banner. Both start from `treeOf`, but
 * read the platform from different fields, `type` and `apitype`.
 */
import { absolute, bannerAddress, iconAddress } from '../core/addresses.ts'
import { endpoints, ok, type Call } from '../endpoints.ts'
import { goodsOf } from '../wares/shelves.ts'
import type { Office } from '../office.ts'
import { categoryTree, localTree, wayTo, type Branch } from '../goods/branches.ts'
import { goodsOn } from '../goods/catalogue.ts'
import { platformOf } from '../goods/platforms.ts'

/** The categories in which a platform, the mall or the local shops have goods. */
function treeOf(office: Office, type: string | undefined): Branch[] {
  if (type === 'o2o') return localTree
  // Ids of all levels land in one set, yet only the top level is filtered by it: a branch that
  // stays keeps all its children.
  const filled = new Set(
    type === 'mall'
      ? goodsOf(office, 'Z').flatMap((goods) => goods.categories)
      : goodsOn(platformOf(type)).flatMap(({ category, subcategory, kind }) => [category.id, subcategory.id, kind.id]),
  )
  return categoryTree.filter(({ id }) => filled.has(id))
}

const record = ({ siteUrl }: Call, { id, name, icon }: Branch) => ({
  id,
  name,
  app_icon: absolute(siteUrl, iconAddress(icon)),
})

export const goodsCategories = endpoints({
  'goods_cate/cateAll': (call) =>
    ok(
      treeOf(call.office, call.fields.type).map((branch) => ({
        ...record(call, branch),
        child: branch.child.map((one) => record(call, one)),
      })),
    ),

  /** The subcategories of a category, and its banner. */
  'goods_cate/cateNext'(call) {
    const branch = wayTo(treeOf(call.office, call.fields.apitype), Number(call.fields.cid)).at(-1)
    // An id that leads to no branch gets an empty answer, not a refusal.
    if (!branch) return ok({ banner: '', cateList: [] })
    // The hue follows from the id, so a category keeps its colour: id 9 gives 423 % 360 = 63.
    const banner = bannerAddress({
      title: branch.name,
      subtitle: '先领券再下单，单单有返利',
      emoji: branch.icon,
      hue: (branch.id * 47) % 360,
    })
    return ok({ banner: absolute(call.siteUrl, banner), cateList: branch.child.map((one) => record(call, one)) })
  },
})
