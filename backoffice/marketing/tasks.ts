/*
 * Declares tasks that earn members a score and reports how far the caller has got with them.
 * Importing the module registers the tasks in the shared list; `rows` later reads them back by
 * kind and adds the caller's counts, and `record` gives them the form of the reply.
 */
import { absolute, iconAddress } from '../core/addresses.ts'
import { declareTasks, tasksFor, timesDone, timesOf, type Task } from '../core/tasks.ts'
import { endpoints, ok, type Call } from '../endpoints.ts'
import { isValid, ordersOf } from '../trade/orders.ts'
import { mealTask } from './meals.ts'

declareTasks({
  invite: { name: '邀请好友', intro: '发一张海报给好友', icon: 'love-letter', score: 20, count: 2 },
  video: { name: '观看视频', intro: '看完一个短视频', icon: 'television', score: 10, count: 5 },
  shopping: {
    name: '首次购物',
    intro: '下第一单，返利积分一起拿',
    icon: 'shopping-cart',
    score: 100,
    count: 'once',
    // An order that was paid but is no longer valid doesn't count.
    isDone: (user, office) => ordersOf(office, user).some((order) => order.since.paid && isValid(order)),
  },
})

type Row = Pick<Task, 'name' | 'intro' | 'icon' | 'score'> & { finish: number; count: number; time?: number }

/**
 * `status` is a text: 4 of 5 videos give "0", 5 of 5 give "1".
 */
const record = ({ siteUrl }: Call, { name, intro, icon, ...row }: Row) => ({
  img: absolute(siteUrl, iconAddress(icon)),
  title: name,
  intro,
  ...row,
  status: String(Number(row.finish >= row.count)),
})

function rows(call: Call, kind: 'day' | 'once') {
  const { office, user } = call
  return tasksFor(kind).map(([key, task]) => {
    // Guests get the same tasks, with nothing done.
    const finish = user ? timesDone(office, user, key) : 0
    const { name, intro, icon, score, seconds: time } = task
    return [key, record(call, { name, intro, icon, score, finish, count: timesOf(task), time })]
  })
}

/**
 * Not declared above, because `mealTask` works out the score and the counts for each call.
 */
const meals = { name: '吃饭赚钱', intro: '早中晚加夜宵，到点领补贴', icon: 'steaming-bowl' }

export const taskCentre = endpoints({
  'daily_task/missionCenter': (call) =>
    ok({
      daily: { makeMoney: record(call, { ...meals, ...mealTask(call) }), ...Object.fromEntries(rows(call, 'day')) },
      new: Object.fromEntries(rows(call, 'once')),
    }),
})
