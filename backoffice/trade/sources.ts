import type { Source } from './state.ts'

/** Where something was bought, under the names by which calls and screens know it. */
interface Facts {
  name: string
  /** In reports, and in lists of orders where they differ. */
  code: string
  listCode?: string
}

export const sources: Record<Source, Facts> = {
  C: { name: '淘宝', code: 'tao' },
  B: { name: '天猫', code: 'tao' },
  P: { name: '拼多多', code: 'pdd' },
  J: { name: '京东', code: 'jd' },
  W: { name: '唯品会', code: 'vip' },
  M: { name: '蘑菇街', code: 'mgj' },
  S: { name: '苏宁', code: 'sn', listCode: 'suning' },
  R: { name: '返利商城', code: 'dm' },
  Z: { name: '自营', code: 'mall' },
  O: { name: 'O2O', code: 'o2o' },
  D: { name: '线下', code: 'down' },
  U: { name: '会员', code: 'upgrade' },
  N: { name: '服务', code: 'online' },
  T: { name: '充值', code: 'recharge' },
}

/** Whether a source is meant by a code of a report or of a list; "all" means every one. */
export const isFrom = (source: Source, code: string) =>
  code === 'all' || sources[source].code === code || sources[source].listCode === code
