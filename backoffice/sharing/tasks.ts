import { declareTasks } from '../core/tasks.ts'

declareTasks({ shareGoods: { name: '分享商品', intro: '把好物分享给朋友', icon: 'wrapped-gift', score: 10, count: 3 } })
