export { getRobotAppkey, pelDoclickLimitVux, pelDogetRobotStatusAllVux, pelDorobotshowshareVux } from './client'
