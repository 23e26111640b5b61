import { openPage, type Value } from '@/core'

/** The number of orders in a period, and the earnings from them. */
export interface EarningsFigures {
  /** The number of paid orders. */
  total: Value
  /** `expected`: the expected earnings. `account`: the earnings that are certain. Both are in yuan. */
  expected: Value
  account: Value
}

/** The names of the platforms, by the server's codes. */
export const platformNames: Partial<Record<string, string>> = {
  all: '全部',
  tao: '淘宝',
  pdd: '拼多多',
  jd: '京东',
  vip: '唯品会',
  mgj: '蘑菇街',
  sn: '苏宁',
  dm: '返利',
  mall: '自营',
  o2o: 'o2o',
  down: '线下',
}

/** The periods of a report. `time` is the server's name, and `word` the name in explanations. */
export const periods = [
  { text: '今天', time: 'today', word: '今日' },
  { text: '昨天', time: 'yesterday', word: '昨日' },
  { text: '本月', time: 'month', word: '本月' },
  { text: '上月', time: 'lastmonth', word: '上月' },
]

export const periodTexts = periods.map(({ text }) => text)

/** A figure of a report, with its explanation. */
export interface Cell {
  name: string
  value?: Value
  /** Whether it is a count, which is shown as it is. Amounts are shortened. */
  isCount?: boolean
  hint: string
  /** The title of the explanation, if it differs from `name`. */
  hintName?: string
}

export const explain = ({ word }: (typeof periods)[number], { name, hintName = name, hint }: Cell) =>
  openPage('layer/hint', { title: word + hintName, rule: word + hint }, { name: 'rule' })
