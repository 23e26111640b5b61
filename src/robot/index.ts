export { pelDorobotshowshareVux } from './sending'
