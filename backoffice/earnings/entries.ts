import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage } from '../shell/designs/routes.ts'

entries('earning', 20, [
  icon('我的团队', 'people-hugging', ownPage('user/my-team', 'my-team'), { remark: '粉丝收益' }),
  icon('会员中心', 'crown', ownPage('user/member-win', 'member'), { remark: '返利更多' }),
])

entries('tools', 30, [icon('账单', 'bar-chart', ownPage('user/user-bill', 'user-bill'))])
