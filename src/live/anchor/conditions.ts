import type { Value } from '@/core'

/** What somebody has to have reached who wants to be an anchor, and how far they are. What isn't there isn't wanted. */
export interface AnchorConditions {
  condition?: {
    /** A level, by its code and its name. */
    shop_level?: Value
    agentName?: string
    /** Of a shop: good reviews in per cent, sales, and turnover in yuan. */
    shop_praise?: Value
    shop_volume?: Value
    shop_money?: Value
    /** Of anybody else: finished orders, and what they have earned in yuan. */
    anchor_finish?: Value
    anchor_commission?: Value
  }
  finish?: Partial<Record<'praise' | 'volume' | 'commission' | 'finish', Value>>
  /** What happens to the papers: markup, escaped as a whole. */
  content?: string
}

type Wanted = keyof NonNullable<AnchorConditions['condition']>

interface Row {
  wanted: Wanted
  text: [before: string, after: string]
  reached: keyof NonNullable<AnchorConditions['finish']>
}

/** What is counted, for people and for shops. */
const rows: Record<'user' | 'shop', Row[]> = {
  user: [
    { wanted: 'anchor_finish', text: ['完成订单数', '条'], reached: 'finish' },
    { wanted: 'anchor_commission', text: ['累计结算预估佣金', '元'], reached: 'commission' },
  ],
  shop: [
    { wanted: 'shop_praise', text: ['店铺好评率', '%'], reached: 'praise' },
    { wanted: 'shop_volume', text: ['店铺销量', '条'], reached: 'volume' },
    { wanted: 'shop_money', text: ['店铺销售额', '元'], reached: 'commission' },
  ],
}

/** How far somebody is with each thing that is counted; `part` is between 0 and 1. */
export const progressOf = ({ condition = {}, finish = {} }: AnchorConditions, kind: keyof typeof rows) =>
  rows[kind].flatMap(({ wanted, text: [before, after], reached }) => {
    const least = condition[wanted]
    if (least === undefined || least === '') return []
    const [value, goal] = [Number(finish[reached] ?? 0), Number(least)]
    const isDone = value >= goal
    return {
      text: before + least + after,
      progress: isDone ? '已完成' : `完成  ${value}/${goal}`,
      part: isDone ? 1 : value / goal,
      isDone,
    }
  })
