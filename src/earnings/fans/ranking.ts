/** The periods of a ranking, by the `cateId` that each tab gives its page. */
const periods = [
  ['今日', 'today'],
  ['昨日', 'yesterday'],
  ['本月', 'month'],
  ['上月', 'last month'],
]

export const rankingTabs = periods.map(([text], place) => ({ text, param: { cateId: place + 1 } }))

export const periodOf = (cateId: unknown) => (periods[Number(cateId) - 1] ?? periods[3])[1]
