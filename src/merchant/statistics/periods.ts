type Period = 'today' | 'yesterday' | 'week' | 'thirty' | 'lastMonth' | 'month'

const hours = (count: number) => Array.from({ length: count }, (_, hour) => `${String(hour).padStart(2, '0')}：00`)

/** So many days from a first one on. A day below 1 lies in the month before. */
const days = (now: Date, month: number, first: number, count: number) =>
  Array.from({ length: count }, (_, place) => {
    const day = new Date(now.getFullYear(), now.getMonth() + month, first + place)
    return [day.getFullYear(), day.getMonth() + 1, day.getDate()].join('/')
  })

interface Choice {
  text: string
  /** What the server calls it. */
  time: string
  /** The hours or days that the chart tells of. */
  labels: (now: Date) => string[]
}

/** What figures can be asked for, in the order of the tabs. */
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
