import { declareTasks } from '../core/tasks.ts'

declareTasks({ shareGoods: { name: '分享商品', score: 10, count: 3 } })
