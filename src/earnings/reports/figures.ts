import { openPage, type Value } from '@/core'

/** What orders bring in. */
export interface EarningsFigures {
  /** How many were paid. */
  total: Value
  /** What they will bring, and what of it is certain. In yuan. */
  expected: Value
  account: Value
}

/** Where orders come from, by the server's codes. */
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

/** The periods of which the server tells, and their names in explanations. */
export const periods = [
  { text: '今天', time: 'today', word: '今日' },
  { text: '昨天', time: 'yesterday', word: '昨日' },
  { text: '本月', time: 'month', word: '本月' },
  { text: '上月', time: 'lastmonth', word: '上月' },
]

export const periodTexts = periods.map(({ text }) => text)

/** Something that a report counts, and what exactly that is. */
export interface Cell {
  name: string
  value?: Value
  /** Amounts are shortened, counts stand as they are. */
  isCount?: boolean
  hint: string
  /** How the explanation calls it, when not by its name. */
  hintName?: string
}

export const explain = ({ word }: (typeof periods)[number], { name, hintName = name, hint }: Cell) =>
  openPage('layer/hint', { title: word + hintName, rule: word + hint }, { name: 'rule' })
