import type { OrderFilter } from './filter/filter'

declare module '@/engine/page' {
  interface Events {
    orderSreening: OrderFilter
    collectEditHeadBtn: { key: string }
    scoreGoodsExchanged: undefined
  }
}
