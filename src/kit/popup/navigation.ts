import { toNational } from '@/engine/page'

/** A destination, in the coordinates of the map app. */
interface Destination {
  name: string
  lng: number
  lat: number
}

export interface MapApp {
  name: string
  colour: string
  /** Uses Baidu's coordinates. All other apps use the national ones. */
  isBaidu?: boolean
  /** Only iPhones have it. */
  onlyIos?: boolean
  android(to: Destination, from: Caller): string
  ios(to: Destination, from: Caller): string
}

/** Identifies this app to the map apps. */
interface Caller {
  appName: string
  tencentMapKey: string
}

/**
 * A link that opens another app. Values are encoded, so that the name of a shop can't add fields. Commas stay, as they
 * separate coordinates.
 */
export function appLink(address: string, fields: Record<string, string | number>) {
  const query = Object.entries(fields).map(
    ([name, value]) => `${name}=${encodeURIComponent(value).replaceAll('%2C', ',')}`,
  )
  return `${address}?${query.join('&')}`
}

const point = ({ lng, lat }: Destination) => `${lat},${lng}`

const tencent: MapApp['ios'] = (to, { tencentMapKey }) =>
  appLink('qqmap://map/routeplan', {
    type: 'drive',
    fromcoord: 'CurrentLocation',
    to: to.name,
    tocoord: point(to),
    referer: tencentMapKey,
  })

const amapFields = ({ name, lng, lat }: Destination) => ({ dlat: lat, dlon: lng, dname: name, dev: 0, t: 0 })

const apple: MapApp['ios'] = (to) => appLink('https://maps.apple.com/', { q: to.name, daddr: point(to) })

export const mapApps: MapApp[] = [
  {
    name: '百度地图',
    colour: '#3385ff',
    isBaidu: true,
    android: (to, { appName }) =>
      appLink('bdapp://map/navi', { location: point(to), src: `andr.baidu.appName${appName}` }),
    ios: (to, { appName }) =>
      appLink('baidumap://map/navi', {
        location: point(to),
        coord_type: 'bd09ll',
        type: 'BLK',
        src: `ios.baidu.${appName}`,
      }),
  },
  {
    name: '高德地图',
    colour: '#12a05c',
    android: (to) => appLink('amapuri://route/plan/', amapFields(to)),
    ios: (to, { appName }) => appLink('iosamap://path', { sourceApplication: appName, ...amapFields(to) }),
  },
  { name: '腾讯地图', colour: '#ff7a3d', android: tencent, ios: tencent },
  { name: '苹果地图', colour: '#666', onlyIos: true, android: apple, ios: apple },
]

export function mapLink(app: MapApp, to: Destination, system: 'ios' | 'android', from: Caller): string {
  return app[system](app.isBaidu ? to : { ...to, ...toNational(to) }, from)
}
