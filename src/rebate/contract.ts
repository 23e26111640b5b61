import type { OrderFilter } from '@/orders'

declare module '@/engine/page' {
  interface Events {
    rebateOrderFiltrate: OrderFilter
  }
}
