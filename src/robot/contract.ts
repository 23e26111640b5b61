import type { RobotWxFriend, RobotWxGroup, RobotWxGroupMember } from './contacts'
import type { Picked } from './library/cart'

declare module '@/engine/page' {
  interface Answers {
    'robot/robot-select-group': RobotWxGroup[]
    'robot/robot-select-user': RobotWxGroupMember[]
    'robot/robot-select-buddy': RobotWxFriend[]
  }
  interface Events {
    robotWxlogoutUser: undefined
    robotSendCircleSuccess: undefined
    /** The cart has changed: by the post that comes along, otherwise as a whole. */
    robotMonitCircleShopcar: Picked | undefined
  }
}
