import { storage, type Plain } from '@/engine/page'

/** What a list of orders is narrowed to. The pages of a window share it through the storage. */
export interface OrderFilter {
  /** A period by its key. */
  date: string
  /** A shopping platform by its code. */
  shopType: string
  /** Days that the user picked, as the date picker writes them, and their first moments in Unix seconds. */
  prevdate: string
  enddate: string
  prevtimestamp: number | ''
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

/** Every platform that a list may be opened for. */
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

/** Those that the filter offers. */
export const offered = ['all', 'tao', 'jd', 'pdd', 'vip', 'mgj', 'suning']

export const platformName = (code: string) => platforms[code] ?? ''

export const filterIn = (key: string): OrderFilter => ({ ...noFilter, ...storage.get<OrderFilter>(key) })

/** The fields of a call. A side of the custom range may stay open. */
export const filterFields = ({ date, shopType, prevtimestamp, endtimestamp }: OrderFilter): Plain => ({
  time: date,
  type: shopType,
  customTime: prevtimestamp || endtimestamp ? `${prevtimestamp},${endtimestamp}` : '',
})
