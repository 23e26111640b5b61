import type { Value } from '@/core'
import type { MealSubsidyStatus } from './meals/meals'
import type { PacketParam } from './packets/packets'

declare module '@/engine/page' {
  interface PageParams {
    'marketing/accumulated-earnings': { allMoney: Value; totalMoney: Value }
    'marketing/block-chain': None
    'marketing/block-chain-into': { title: '转出' | '转入'; price: Value; shorttitle: string }
    'marketing/daily-clock': { title?: string }
    'marketing/daily-clock-record': None
    'marketing/have-time-money': None
    'marketing/lucky-draw': { title?: string }
    'marketing/money-tree': None
    'marketing/my-invite': { title?: string }
    'marketing/pull-new': None
    'marketing/ranking-frame': { cateId?: Value }
    'marketing/ranking-win': None
    'marketing/red-open': PacketParam & { title?: string }
    'marketing/red-packet': PacketParam
    'marketing/rod-red-packet': { title?: string }
    'marketing/share-banner': { title?: string }
    'marketing/sign-in': None
    'marketing/tao-li': None
    'marketing/tao-money': None
    'marketing/tao-money-frame': { cateId: string }
    'marketing/tao-money-win': { title?: string }
    /** `time`: how many seconds the user has to look at the goods. */
    'marketing/task-goods': { time?: Value }
    'marketing/task-index': None
    'marketing/time-money-record': { data?: MealSubsidyStatus }
    'marketing/wheel-surf': None
    'marketing/zero-buy': None
    'marketing/zero-record': None
    'marketing/zero-record-frame': { cateId: string }
    'marketing/zero-record-win': { title?: string }
  }
}
