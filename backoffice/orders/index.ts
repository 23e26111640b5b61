import { feedback } from './feedback.ts'
import { orderList } from './order-list.ts'
import { retrieval } from './retrieval.ts'

export const orders = [feedback, orderList, retrieval]
