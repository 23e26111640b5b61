import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage, page } from '../shell/designs/routes.ts'

entries('earning', 40, [
  icon('发圈', 'megaphone', page('activity/circle-new-win', 'circle-new'), { remark: '分享有奖励' }),
])

entries('tools', 20, [
  icon('我的种草', 'seedling', ownPage('activity/circle-new-collection', 'circle-new-collection')),
  icon('宣传素材', 'framed-picture', page('activity/circle-win', 'circle')),
])
