import { pelDoisNullVux } from './format'
import { isOn, stored, type Value } from './globals'
import { setting } from './settings'

/** The user's level: a type and a level within it. If the app has grades instead, both fields hold the grade. */
export interface UserLevel {
  agentType?: Value
  agentLevel?: Value
}

/** The level that a route or a module needs: a grade, or a type and a level as "2|1". */
interface Requirement {
  newgrade?: Value
  power?: Value
}

const hasGrades = () => isOn(setting().commission_mode)

/** The requirement that applies: the app has either grades, or types and levels. */
export const requiredLevel = ({ newgrade, power }: Requirement) => (hasGrades() ? newgrade : power)

/** Whether the user has the required level. The highest type is the lowest number; levels and grades count up. */
export function pelDopowerStatusVux(power: Value | null | undefined, user?: UserLevel): boolean {
  if (pelDoisNullVux(power)) return true
  const userLevel = pelDoisNullVux(user) ? { agentType: stored('agentType'), agentLevel: stored('agentLevel') } : user!
  const agentType = Number(userLevel.agentType ?? 0)
  if (hasGrades()) return agentType >= Number(power)
  const [type, level] = String(power).split('|').map(Number)
  return agentType <= type && Number(userLevel.agentLevel ?? 0) >= level
}
