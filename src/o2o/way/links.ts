import * as icons from '@icons'
import { appLink } from '@/kit'

export interface Point {
  lng: number
  lat: number
}

export interface Mode {
  text: string
  icon: string
  /** What the map app calls it on each system. */
  android: string
  ios: string
}

const car = 'navi'

export const modes: Mode[] = [
  { text: '步行导航', icon: icons.walk, android: 'walknavi', ios: 'walknavi' },
  { text: '骑行导航', icon: icons.ride, android: 'bikenavi', ios: 'ridenavi' },
  { text: '开车导航', icon: icons.drive, android: car, ios: car },
]

const point = ({ lng, lat }: Point) => `${lat},${lng}`

/** Opens Baidu's map with the way to a place. Whoever drives is followed from where the car is. */
export function wayLink(mode: Mode, system: 'ios' | 'android', appName: string, from: Point, to: Point): string {
  const isByCar = mode.ios === car
  const place: Record<string, string> = isByCar ? { location: point(to) } : { destination: point(to) }
  const coord_type = 'bd09ll'
  if (system === 'ios') {
    const fields = { ...place, coord_type, ...(isByCar && { type: 'BLK' }) }
    return appLink(`baidumap://map/${mode.ios}`, { ...fields, src: `ios.baidu.${appName}` })
  }
  const fields = isByCar ? place : { origin: point(from), ...place, coord_type }
  return appLink(`bdapp://map/${mode.android}`, { ...fields, src: `andr.baidu.appName${appName}` })
}
