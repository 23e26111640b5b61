import * as icons from '@icons'
import { appLink } from '@/kit'

export interface Point {
  lng: number
  lat: number
}

export interface Mode {
  text: string
  icon: string
  /** The name of the mode in the map app's links on Android. */
  android: string
  /** The name of the mode in the map app's links on iOS. */
  ios: string
}

const car = 'navi'

export const modes: Mode[] = [
  { text: '步行导航', icon: icons.walk, android: 'walknavi', ios: 'walknavi' },
  { text: '骑行导航', icon: icons.ride, android: 'bikenavi', ios: 'ridenavi' },
  { text: '开车导航', icon: icons.drive, android: car, ios: car },
]

const point = ({ lng, lat }: Point) => `${lat},${lng}`

/** The link that opens Baidu's map with the way to `to`. By car it has no start, as the map follows the car itself. */
export function wayLink(mode: Mode, system: 'ios' | 'android', appName: string, from: Point, to: Point): string {
  const isByCar = mode.ios === car
  const target: Record<string, string> = isByCar ? { location: point(to) } : { destination: point(to) }
  const coord_type = 'bd09ll'
  if (system === 'ios') {
    const fields = { ...target, coord_type, ...(isByCar && { type: 'BLK' }) }
    return appLink(`baidumap://map/${mode.ios}`, { ...fields, src: `ios.baidu.${appName}` })
  }
  const fields = isByCar ? target : { origin: point(from), ...target, coord_type }
  return appLink(`bdapp://map/${mode.android}`, { ...fields, src: `andr.baidu.appName${appName}` })
}
