import { iconAddress } from '../core/addresses.ts'

export interface Level {
  name: string
  color: string
  icon: string
  /** The other commission mode has categories with levels in them. This is the category. */
  agentType: number
  /** The level in the category. */
  agentLevel: number
  /** How often users of this level may change their invitation code. */
  codeChanges: number
}

/** From the lowest to the highest; a user's grade is a position in this list. */
export const levels: Level[] = [
  { name: '普通会员', color: '#b3a79b', icon: 'seedling', agentType: 0, agentLevel: 0, codeChanges: 0 },
  { name: '超级会员', color: '#e0a24c', icon: 'glowing-star', agentType: 3, agentLevel: 1, codeChanges: 1 },
  { name: '代理商', color: '#5b7fd6', icon: 'gem-stone', agentType: 2, agentLevel: 1, codeChanges: 2 },
  { name: '运营商', color: '#3c3a4a', icon: 'crown', agentType: 1, agentLevel: 1, codeChanges: 3 },
].map((level) => ({ ...level, icon: iconAddress(level.icon) }))
