import { feedback } from './feedback.ts'
import { orderList } from './order-list.ts'
import { pointsShop } from './points.ts'
import { retrieval } from './retrieval.ts'
import { customerService } from './service.ts'
import './designs.ts'
import './entries.ts'

export const orders = [feedback, orderList, pointsShop, retrieval, customerService]
