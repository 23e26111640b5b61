import { declareTasks } from '../core/tasks.ts'

declareTasks({
  search: { name: '剪贴板搜索', score: 5, count: 3 },
  browseGoods: { name: '浏览商品', score: 10, count: 3 },
})
