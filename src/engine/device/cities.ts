import type { Address } from './types'

export interface Place {
  lon: number
  lat: number
}

export interface City extends Place {
  /** Empty for a city that is its own province. */
  province: string
  name: string
  /** District, street and number of the place that stands for the city. */
  centre: string
}

/** Centres of large cities, in the coordinates of the map service (BD-09). */
export const cities: City[] = [
  { province: '浙江省', name: '杭州市', centre: '上城区 解放东路 18号', lon: 120.2155, lat: 30.2532 },
  { province: '', name: '上海市', centre: '黄浦区 人民大道 200号', lon: 121.4805, lat: 31.2359 },
  { province: '', name: '北京市', centre: '东城区 东长安街', lon: 116.4136, lat: 39.911 },
  { province: '广东省', name: '广州市', centre: '越秀区 府前路 1号', lon: 113.2712, lat: 23.1353 },
  { province: '广东省', name: '深圳市', centre: '福田区 福中三路', lon: 114.0661, lat: 22.5485 },
  { province: '四川省', name: '成都市', centre: '青羊区 人民南路一段', lon: 104.0726, lat: 30.6634 },
  { province: '湖北省', name: '武汉市', centre: '江岸区 沿江大道 188号', lon: 114.3119, lat: 30.5985 },
  { province: '江苏省', name: '南京市', centre: '玄武区 北京东路 41号', lon: 118.8028, lat: 32.0647 },
  { province: '江苏省', name: '苏州市', centre: '姑苏区 三香路 998号', lon: 120.5909, lat: 31.3031 },
  { province: '陕西省', name: '西安市', centre: '未央区 凤城八路 109号', lon: 108.9464, lat: 34.3474 },
  { province: '', name: '重庆市', centre: '渝中区 人民路', lon: 106.5584, lat: 29.569 },
  { province: '', name: '天津市', centre: '河西区 友谊路', lon: 117.2095, lat: 39.0935 },
  { province: '湖南省', name: '长沙市', centre: '岳麓区 岳麓大道 218号', lon: 112.9454, lat: 28.2335 },
  { province: '河南省', name: '郑州市', centre: '中原区 中原中路 233号', lon: 113.6313, lat: 34.7533 },
  { province: '山东省', name: '济南市', centre: '历下区 龙鼎大道 1号', lon: 117.1264, lat: 36.6565 },
  { province: '山东省', name: '青岛市', centre: '市南区 香港中路 11号', lon: 120.3895, lat: 36.0723 },
  { province: '福建省', name: '厦门市', centre: '思明区 湖滨北路 61号', lon: 118.096, lat: 24.4858 },
  { province: '安徽省', name: '合肥市', centre: '蜀山区 东流路 100号', lon: 117.2339, lat: 31.8266 },
  { province: '辽宁省', name: '沈阳市', centre: '浑南区 沈中大街 206号', lon: 123.471, lat: 41.6836 },
  { province: '黑龙江省', name: '哈尔滨市', centre: '松北区 世纪大道 1号', lon: 126.5423, lat: 45.8078 },
  { province: '云南省', name: '昆明市', centre: '呈贡区 锦绣大街 1号', lon: 102.8397, lat: 24.8859 },
]

const kmPerDegree = 111

const distance = (a: Place, b: Place) =>
  kmPerDegree * Math.hypot(a.lat - b.lat, (a.lon - b.lon) * Math.cos((a.lat * Math.PI) / 180))

/** How far from the centre an address still has the city's name, and how far the name of the street; in kilometres. */
const reach = { city: 120, street: 0.5 }

/** The address of a place, or `undefined` if no city of the table is near. */
export function addressAt(place: Place): Address | undefined {
  const nearest = cities.reduce((best, city) => (distance(place, city) < distance(place, best) ? city : best))
  const away = distance(place, nearest)
  if (away > reach.city) return undefined
  const { province, name: city, centre } = nearest
  const [district = '', street = '', streetNumber = ''] = away > reach.street ? [] : centre.split(' ')
  const address = province + city + district + street + streetNumber
  return { country: '中国', province: province || city, city, district, street, streetNumber, address }
}
