import type { Value } from '@/core'
import type { Material } from '@/sharing'
import type { RobotWxFriend, RobotWxGroup, RobotWxGroupMember } from './contacts'
import type { Picked } from './library/cart'
import type { PreviewedPost } from './preview/param'

/** The WeChat account that the robot uses, and the end of the subscription. */
interface Owner {
  avatar?: string
  name?: string
  end_time?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    'robot/robot-chongzhi': None
    'robot/robot-chongzhi-frame': { status?: Value }
    /** `sortType` 0 shows the post as a group sees it, any other value as Moments show it. */
    'robot/robot-circle-details-frame': { sortType: Value; data: Material }
    'robot/robot-circle-details-win': PreviewedPost
    /** With the type `monit` the page sends the posts of the cart. Otherwise it sends the post in the parameters. */
    'robot/robot-circle-group': Partial<PageParams['layer/robot-share']> & { type?: 'circle' | 'monit' }
    'robot/robot-circle-index-frame': { type?: Value }
    'robot/robot-circle-index-win': None
    'robot/robot-circle-monit-frame': { type?: Value }
    'robot/robot-circle-monit-win': None
    'robot/robot-circle-search': None
    'robot/robot-circle-shopcar': None
    'robot/robot-circle-site': None
    'robot/robot-greet': Owner
    'robot/robot-group-tutorial': None
    'robot/robot-index': None
    'robot/robot-index-frame': None
    'robot/robot-intell-billing': Owner
    'robot/robot-intell-circle': None
    'robot/robot-manual-billing': Owner
    'robot/robot-manual-circle': Owner
    'robot/robot-select-buddy': None
    'robot/robot-select-group': { maxLength: number }
    'robot/robot-select-label': None
    'robot/robot-select-user': { wx_group_id: Value; id: Value; maxLength: number }
    'robot/robot-shield-group': None
    'robot/robot-wxlogout': None
    'robot/robot-xieyi': { content?: string }
  }
  interface Answers {
    'robot/robot-select-group': RobotWxGroup[]
    'robot/robot-select-user': RobotWxGroupMember[]
    'robot/robot-select-buddy': RobotWxFriend[]
  }
  interface Events {
    robotWxlogoutUser: undefined
    robotSendCircleSuccess: undefined
    /** The user has tried to cancel a post in the queue. */
    robotPostCancelled: undefined
    /** The robot's automatic features have changed, or the server has reported their state. */
    robotWork: undefined
    /** The cart has changed: by this post, or as a whole if there is no post. */
    robotMonitCircleShopcar: Picked | undefined
  }
}
