export { getRobotAppkey, pelDorobotshowshareVux } from './client'
