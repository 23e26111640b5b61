import { declareTasks } from '../core/tasks.ts'

declareTasks({
  shareGoods: { name: '分享商品', intro: '把好物分享给朋友', icon: 'wrapped-gift', score: 10, count: 3 },
  /** Every text that is passed on counts, wherever it stands. The task centre has no place to which it could lead. */
  2: { name: '分享APP', intro: '把文案发给朋友', icon: 'speech-balloon', score: 5, count: 3, isElsewhere: true },
})
