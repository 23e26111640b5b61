/*
 * Declares the tasks about goods as soon as the module is loaded. They are plain data, except that
 * one works out from footprints whether it is done.
 */
import { isWithin, periods } from '../core/periods.ts'
import { declareTasks } from '../core/tasks.ts'
import { footprintsOf } from './footprints.ts'

/** How many goods a user has to look at for the task. */
export const goodsToLookAt = 5

declareTasks({
  search: { name: '剪贴板搜索', intro: '复制商品标题，回来查优惠', icon: 'clipboard', score: 5, count: 3 },
  browseGoods: {
    name: '浏览商品',
    intro: '逛30秒好物，积分到手',
    icon: 'shopping-bags',
    score: 10,
    count: 3,
    seconds: 30,
  },
  lookAround: {
    name: '看商品详情',
    intro: `看看${goodsToLookAt}件喜欢的商品`,
    icon: 'eyes',
    score: 10,
    count: 1,
    // Footprints from earlier days don't count: four from today and ten from yesterday leave the
    // task open.
    isDone: (user, office) =>
      footprintsOf(office, user).filter(({ time }) => isWithin(time, periods(office).today)).length >= goodsToLookAt,
    isElsewhere: true,
  },
  board: {
    name: '用一次剪贴板',
    intro: '第一次复制标题查优惠',
    icon: 'magnifying-glass-tilted-left',
    score: 20,
    count: 'once',
    comesWith: 'search',
  },
})
