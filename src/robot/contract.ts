import type { Value } from '@/core'
import type { Material } from '@/sharing'
import type { RobotWxFriend, RobotWxGroup, RobotWxGroupMember } from './contacts'
import type { Picked } from './library/cart'
import type { PreviewedPost } from './preview/param'

/** The WeChat account with which the robot works, and when its time is over. */
interface Owner {
  avatar?: string
  name?: string
  end_time?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    'robot/robot-chongzhi': None
    'robot/robot-chongzhi-frame': { status?: Value }
    /** `sortType` 0 shows it as a group gets it. */
    'robot/robot-circle-details-frame': { sortType: Value; data: Material }
    'robot/robot-circle-details-win': PreviewedPost
    /** Without a post it is about what lies in the cart. */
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
    /** What the robot does by itself has changed, or the server has told of it. */
    robotWork: undefined
    /** The cart has changed: by the post that comes along, otherwise as a whole. */
    robotMonitCircleShopcar: Picked | undefined
  }
}
