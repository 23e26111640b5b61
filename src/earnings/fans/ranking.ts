/** The periods of a ranking. The `cateId` of a tab is the period's index plus 1. */
const periods = [
  ['今日', 'today'],
  ['昨日', 'yesterday'],
  ['本月', 'month'],
  ['上月', 'last month'],
]

export const rankingTabs = periods.map(([text], index) => ({ text, param: { cateId: index + 1 } }))

export const periodOf = (cateId: unknown) => (periods[Number(cateId) - 1] ?? periods[3])[1]
