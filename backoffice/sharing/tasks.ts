import { declareTasks } from '../core/tasks.ts'

declareTasks({
  shareGoods: { name: '分享商品', intro: '把好物分享给朋友', icon: 'wrapped-gift', score: 10, count: 3 },
  /** Every shared text counts, on whatever page it is. So the task leads to no page. */
  2: { name: '分享APP', intro: '把文案发给朋友', icon: 'speech-balloon', score: 5, count: 3, isElsewhere: true },
})
