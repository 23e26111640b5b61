import { storage, type Plain } from '@/engine/page'

/** The filter of a list of orders. The pages of a window share it through the storage. */
export interface OrderFilter {
  /** The key of a period in `periods`. */
  date: string
  /** The code of a shopping platform, or `all`. */
  shopType: string
  /** The first day, as the date picker writes it. Empty: no limit. */
  prevdate: string
  /** The last day, as the date picker writes it. Empty: no limit. */
  enddate: string
  /** The beginning of `prevdate`, in Unix seconds. */
  prevtimestamp: number | ''
  /** The beginning of `enddate`, in Unix seconds. */
  endtimestamp: number | ''
}

export const noFilter: OrderFilter = {
  date: 'all',
  shopType: 'all',
  prevdate: '',
  enddate: '',
  prevtimestamp: '',
  endtimestamp: '',
}

export const periods = [
  ['all', '全部'],
  ['today', '今天'],
  ['yesterday', '昨天'],
  ['month', '本月'],
  ['last month', '上月'],
]

/** The names of all platforms for which a list of orders can be opened. */
const platforms: Partial<Record<string, string>> = {
  all: '全部',
  tao: '淘宝',
  jd: '京东',
  pdd: '拼多多',
  vip: '唯品会',
  mgj: '蘑菇街',
  suning: '苏宁',
  dm: '多麦',
  mall: '自营',
  o2o: 'o2o',
  down: '线下',
}

/** The codes of the platforms that the filter offers. */
export const offered = ['all', 'tao', 'jd', 'pdd', 'vip', 'mgj', 'suning']

export const platformName = (code: string) => platforms[code] ?? ''

export const filterIn = (key: string): OrderFilter => ({ ...noFilter, ...storage.get<OrderFilter>(key) })

/** The filter as fields of a call. The range of days may lack its beginning or its end. */
export const filterFields = ({ date, shopType, prevtimestamp, endtimestamp }: OrderFilter): Plain => ({
  time: date,
  type: shopType,
  customTime: prevtimestamp || endtimestamp ? `${prevtimestamp},${endtimestamp}` : '',
})
