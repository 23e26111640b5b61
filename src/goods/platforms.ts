import { platforms, setting } from '@/core'

/** The outside platforms in their usual order, each with its name in the settings and its letter. */
const choices = [
  ['taobao', 'C'],
  ['jd', 'J'],
  ['pdd', 'P'],
  ['mgj', 'M'],
  ['vip', 'W'],
  ['suning', 'S'],
] as const

export const outsidePlatforms = choices.map(([key, letter]) => ({ key, letter, ...platforms[letter]! }))

/** The icon of a platform by its type, such as `tb`. */
export const platformIcon = (type: string) =>
  outsidePlatforms.find((platform) => platform.type === type)?.squareIcon ?? ''

/** The platforms that the operator has enabled for the search. */
export const searchedPlatforms = () => outsidePlatforms.filter(({ key }) => setting().base?.searchChoices?.[key])
