import { minutesEast } from '../core/calendar.ts'
import type { User } from '../accounts/users.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { own } from '../own.ts'
import { slice, type Office } from '../office.ts'
import { book } from '../trade/books.ts'

interface Meal {
  name: string
  /** The hours between which it can be claimed. Hours above 24 are after midnight. */
  from: number
  until: number
}

const meals: Record<string, Meal> = {
  breakfast: { name: '早饭补贴', from: 7, until: 10 },
  lunch: { name: '午饭补贴', from: 11, until: 14 },
  dinner: { name: '晚饭补贴', from: 17, until: 20 },
  night: { name: '夜宵补贴', from: 21, until: 26 },
}

const names = Object.keys(meals)

/** The points for each meal. */
const score = 15

/** The latest day on which each user has claimed each meal, by uid and meal. */
const claimed = slice('meals', () => ({}) as Record<number, Record<string, number> | undefined>)

/** The present hour, and when its day began, in milliseconds. The hours until the end of the last meal belong to the day before. */
function hourOf(office: Office) {
  const now = new Date(office.now())
  const isLate = now.getHours() < meals.night.until - 24
  const hour = now.getHours() + (isLate ? 24 : 0)
  return { hour, day: new Date(now.getFullYear(), now.getMonth(), now.getDate() - Number(isLate)).getTime() }
}

const isClaimed = (office: Office, user: User | undefined, meal: string) =>
  Boolean(user && claimed(office)[user.uid]?.[meal] === hourOf(office).day)

function claim({ office, user, fields: { type } }: Call) {
  const meal = own(meals, type)
  if (!user || !meal) return refuse('请先登录')
  const { hour, day } = hourOf(office)
  if (hour < meal.from || hour >= meal.until) return refuse('不在领取时间内')
  if (isClaimed(office, user, type)) return refuse('您已领取过了')
  claimed(office)[user.uid] = { ...claimed(office)[user.uid], [type]: day }
  book(office, user, { purse: 'points', amount: score, name: meal.name })
  return ok('', '领取成功')
}

/** The meals as a daily task. `count` leaves out meals that the user has missed today. */
export function mealTask({ office, user }: Call) {
  const { hour } = hourOf(office)
  const had = names.filter((name) => isClaimed(office, user, name))
  const count = names.filter((name) => had.includes(name) || hour < meals[name].until).length
  return { score, finish: had.length, count }
}

export const mealPoints = endpoints({
  'daily_task/makeMoney': (call) => {
    if (call.fields.type) return claim(call)
    const log = names.map((name) => String(Number(isClaimed(call.office, call.user, name))))
    const zone = minutesEast(call.office.seconds())
    return ok({ config: Object.fromEntries(names.map((name) => [name, String(score)])), log, zone })
  },
})
