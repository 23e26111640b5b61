import type { Source } from './state.ts'

/** The names that calls and screens have for a source. */
interface Facts {
  name: string
  /** In reports. Lists of orders use `listCode`, if there is one. */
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

/** Whether a code of a report or a list means this source. "all" means every one. */
export const isFrom = (source: Source, code: string) =>
  code === 'all' || sources[source].code === code || sources[source].listCode === code
