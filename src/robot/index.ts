export {
  getRobotAppkey,
  pelDoclickLimitVux,
  pelDogetRobotStatusAllVux,
  pelDogetRobotUserVux,
  pelDorobotshowshareVux,
  type RobotSubscription,
} from './client'
