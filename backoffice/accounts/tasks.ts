import { declareTasks } from '../core/tasks.ts'

declareTasks({
  mobile: {
    name: '绑定手机号',
    intro: '账号更安全，提现更方便',
    icon: 'mobile-phone',
    score: 50,
    count: 'once',
    isDone: (user) => Boolean(user.mobile),
  },
  wechat: {
    name: '绑定微信',
    intro: '下次一键登录',
    icon: 'speech-balloon',
    score: 50,
    count: 'once',
    isDone: (user) => Boolean(user.bound.wechat),
  },
})
