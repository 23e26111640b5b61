/** The letters under which the app knows the shopping platforms. */
export type Letter = 'B' | 'C' | 'J' | 'P' | 'W' | 'M' | 'S'

/** The codes by which calls name a platform. Tmall's goods are Taobao's too. */
export type Platform = 'tb' | 'jd' | 'pdd' | 'vip' | 'mgj' | 'suning'

interface Facts {
  type: Platform
  name: string
  /** How many digits its goods ids have. */
  idLength: number
}

export const platforms: Record<Letter, Facts> = {
  B: { type: 'tb', name: '天猫', idLength: 12 },
  C: { type: 'tb', name: '淘宝', idLength: 12 },
  J: { type: 'jd', name: '京东', idLength: 11 },
  P: { type: 'pdd', name: '拼多多', idLength: 12 },
  W: { type: 'vip', name: '唯品会', idLength: 16 },
  M: { type: 'mgj', name: '蘑菇街', idLength: 10 },
  S: { type: 'suning', name: '苏宁', idLength: 9 },
}

const types = new Set<string>(Object.values(platforms).map(({ type }) => type))

/** The platform that a call names; calls without one mean Taobao. */
export const platformOf = (type: string | undefined): Platform => (types.has(type ?? '') ? (type as Platform) : 'tb')
