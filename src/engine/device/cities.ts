export interface Place {
  lon: number
  lat: number
}

export interface City extends Place {
  province: string
  name: string
}

/** Centres of large cities, in the coordinates of the map service (BD-09). */
export const cities: City[] = [
  { province: '浙江省', name: '杭州市', lon: 120.2155, lat: 30.2532 },
  { province: '', name: '上海市', lon: 121.4805, lat: 31.2359 },
  { province: '', name: '北京市', lon: 116.4136, lat: 39.911 },
  { province: '广东省', name: '广州市', lon: 113.2712, lat: 23.1353 },
  { province: '广东省', name: '深圳市', lon: 114.0661, lat: 22.5485 },
  { province: '四川省', name: '成都市', lon: 104.0726, lat: 30.6634 },
  { province: '湖北省', name: '武汉市', lon: 114.3119, lat: 30.5985 },
  { province: '江苏省', name: '南京市', lon: 118.8028, lat: 32.0647 },
  { province: '江苏省', name: '苏州市', lon: 120.5909, lat: 31.3031 },
  { province: '陕西省', name: '西安市', lon: 108.9464, lat: 34.3474 },
  { province: '', name: '重庆市', lon: 106.5584, lat: 29.569 },
  { province: '', name: '天津市', lon: 117.2095, lat: 39.0935 },
  { province: '湖南省', name: '长沙市', lon: 112.9454, lat: 28.2335 },
  { province: '河南省', name: '郑州市', lon: 113.6313, lat: 34.7533 },
  { province: '山东省', name: '济南市', lon: 117.1264, lat: 36.6565 },
  { province: '山东省', name: '青岛市', lon: 120.3895, lat: 36.0723 },
  { province: '福建省', name: '厦门市', lon: 118.096, lat: 24.4858 },
  { province: '安徽省', name: '合肥市', lon: 117.2339, lat: 31.8266 },
  { province: '辽宁省', name: '沈阳市', lon: 123.471, lat: 41.6836 },
  { province: '黑龙江省', name: '哈尔滨市', lon: 126.5423, lat: 45.8078 },
  { province: '云南省', name: '昆明市', lon: 102.8397, lat: 24.8859 },
]

const kmPerDegree = 111

const distance = (a: Place, b: Place) =>
  kmPerDegree * Math.hypot(a.lat - b.lat, (a.lon - b.lon) * Math.cos((a.lat * Math.PI) / 180))

/** The city to which a place belongs, as far as this table knows. */
export function cityAt(place: Place): City | undefined {
  const nearest = cities.reduce((best, city) => (distance(place, city) < distance(place, best) ? city : best))
  return distance(place, nearest) < 120 ? nearest : undefined
}
