import type { Value } from '@/core'

/** The conditions for becoming an anchor, and the user's progress. Conditions that are missing don't apply. */
export interface AnchorConditions {
  condition?: {
    /** The code of the member level. */
    shop_level?: Value
    /** The name of the member level. */
    agentName?: string
    /** For shops: good reviews in per cent. */
    shop_praise?: Value
    /** For shops: the number of sales. */
    shop_volume?: Value
    /** For shops: the turnover in yuan. */
    shop_money?: Value
    /** For other users: the number of finished orders. */
    anchor_finish?: Value
    /** For other users: earnings in yuan. */
    anchor_commission?: Value
  }
  finish?: Partial<Record<'praise' | 'volume' | 'commission' | 'finish', Value>>
  /** The privacy agreement: markup, with all its tags escaped. */
  content?: string
}

type ConditionField = keyof NonNullable<AnchorConditions['condition']>

interface Row {
  field: ConditionField
  text: [before: string, after: string]
  reached: keyof NonNullable<AnchorConditions['finish']>
}

/** The conditions with a number, for users and for shops. */
const rows: Record<'user' | 'shop', Row[]> = {
  user: [
    { field: 'anchor_finish', text: ['完成订单数', '条'], reached: 'finish' },
    { field: 'anchor_commission', text: ['累计结算预估佣金', '元'], reached: 'commission' },
  ],
  shop: [
    { field: 'shop_praise', text: ['店铺好评率', '%'], reached: 'praise' },
    { field: 'shop_volume', text: ['店铺销量', '条'], reached: 'volume' },
    { field: 'shop_money', text: ['店铺销售额', '元'], reached: 'commission' },
  ],
}

/** The progress for each condition with a number. `ratio` is between 0 and 1. */
export const progressOf = ({ condition = {}, finish = {} }: AnchorConditions, kind: keyof typeof rows) =>
  rows[kind].flatMap(({ field, text: [before, after], reached }) => {
    const minimum = condition[field]
    if (minimum === undefined || minimum === '') return []
    const [value, goal] = [Number(finish[reached] ?? 0), Number(minimum)]
    const isDone = value >= goal
    return {
      text: before + minimum + after,
      progress: isDone ? '已完成' : `完成  ${value}/${goal}`,
      ratio: isDone ? 1 : value / goal,
      isDone,
    }
  })
