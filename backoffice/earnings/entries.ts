import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage } from '../shell/designs/routes.ts'

entries('earning', 20, [
  icon('我的收益', 'money-bag', ownPage('user/my-income-win', 'my-income'), { remark: '各平台收益' }),
  icon('我的团队', 'people-hugging', ownPage('user/my-team', 'my-team'), { remark: '粉丝收益' }),
  icon('会员中心', 'crown', ownPage('user/member-win', 'member'), { remark: '返利更多' }),
  icon('购买升级', 'rocket', ownPage('user/buy-upgrade-win', 'buy-upgrade'), { remark: '买礼包升级' }),
])

entries('earning', 50, [
  icon('业绩报表', 'chart-increasing', ownPage('user/earnings-statement', 'earnings-statement'), {
    remark: '订单与预估',
  }),
  icon('出单榜', 'trophy', ownPage('user/fans-chudan-win', 'fans-chudan'), { remark: '粉丝排行' }),
  icon('邀请榜', 'handshake', ownPage('user/fans-invitation-win', 'fans-invitation'), { remark: '粉丝排行' }),
])

entries('tools', 30, [
  icon('账单', 'bar-chart', ownPage('user/user-bill', 'user-bill')),
  icon('推广账单', 'receipt', ownPage('user/generalize-bill', 'generalize-bill')),
  icon('短信唤醒', 'mobile-phone-with-arrow', ownPage('activity/rouse-member', 'rouse-member')),
])
