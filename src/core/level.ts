import { pelDoisNullVux } from './format'
import { isOn, stored, type Value } from './globals'
import { setting } from './settings'

/** A user's standing. Where a user has one grade, both hold it. */
export interface Standing {
  agentType?: Value
  agentLevel?: Value
}

/** What a route or a module asks for: a grade, or a type and a level as "2|1". */
interface Requirement {
  newgrade?: Value
  power?: Value
}

const hasGrades = () => isOn(setting().commission_mode)

/** Of the two requirements that a record carries, the one that counts in the app's present mode. */
export const requiredLevel = ({ newgrade, power }: Requirement) => (hasGrades() ? newgrade : power)

/** Whether the user meets a requirement. Types count down to the highest, levels and grades count up. */
export function pelDopowerStatusVux(power: Value | null | undefined, user?: Standing): boolean {
  if (pelDoisNullVux(power)) return true
  const standing = pelDoisNullVux(user) ? { agentType: stored('agentType'), agentLevel: stored('agentLevel') } : user!
  const agentType = Number(standing.agentType ?? 0)
  if (hasGrades()) return agentType >= Number(power)
  const [type, level] = String(power).split('|').map(Number)
  return agentType <= type && Number(standing.agentLevel ?? 0) >= level
}
