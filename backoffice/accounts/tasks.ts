import { declareTasks } from '../core/tasks.ts'

declareTasks({
  mobile: { name: '绑定手机号', score: 50, count: 'once', isDone: (user) => Boolean(user.mobile) },
  wechat: { name: '绑定微信', score: 50, count: 'once', isDone: (user) => Boolean(user.bound.wechat) },
})
