type Period = 'today' | 'yesterday' | 'week' | 'thirty' | 'lastMonth' | 'month'

const hours = (count: number) => Array.from({ length: count }, (_, hour) => `${String(hour).padStart(2, '0')}：00`)

/** The labels of `count` days. `first` is the first day of the month; a number below 1 is a day of the month before. */
const days = (now: Date, month: number, first: number, count: number) =>
  Array.from({ length: count }, (_, index) => {
    const day = new Date(now.getFullYear(), now.getMonth() + month, first + index)
    return [day.getFullYear(), day.getMonth() + 1, day.getDate()].join('/')
  })

interface Choice {
  text: string
  /** The server's name of the period. */
  time: string
  /** The labels of the chart: hours or days. */
  labels: (now: Date) => string[]
}

/** The periods in the order of the tabs. */
export const periods: Record<Period, Choice> = {
  today: { text: '今天', time: 'today', labels: (now) => hours(now.getHours() + 1) },
  yesterday: { text: '昨天', time: 'yesterday', labels: () => hours(24) },
  week: { text: '7日前', time: 'week', labels: (now) => days(now, 0, now.getDate() - 6, 7) },
  thirty: { text: '近30天', time: 'thirty', labels: (now) => days(now, 0, now.getDate() - 29, 30) },
  lastMonth: {
    text: '上月',
    time: 'last month',
    labels: (now) => days(now, -1, 1, new Date(now.getFullYear(), now.getMonth(), 0).getDate()),
  },
  month: { text: '本月', time: 'month', labels: (now) => days(now, 0, 1, now.getDate()) },
}
