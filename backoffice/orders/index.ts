import { favoriteGoods } from './favorites.ts'
import { feedback } from './feedback.ts'
import { viewedGoods } from './footprints.ts'
import { orderList } from './order-list.ts'
import { platformOrders } from './platform-orders.ts'
import { pointsShop } from './points.ts'
import { retrieval } from './retrieval.ts'
import { customerService } from './service.ts'
import './designs.ts'
import './entries.ts'

export const orders = [
  favoriteGoods,
  feedback,
  viewedGoods,
  orderList,
  platformOrders,
  pointsShop,
  retrieval,
  customerService,
]
