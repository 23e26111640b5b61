import type { Endpoints } from '../endpoints.ts'
import { bigBrands, brandShops } from './brands.ts'
import { goodsCategories } from './categories.ts'
import { lifeCoupons } from './life-coupons.ts'
import { jdMaterials } from '../goods/materials.ts'
import { pddVenues } from './venues.ts'
import './designs.ts'
import './entries.ts'

/** Lists of goods on one subject: sales, brands, rankings, coupons, topics of the operator. */
export const specials: Endpoints[] = [bigBrands, brandShops, goodsCategories, jdMaterials, lifeCoupons, pddVenues]
