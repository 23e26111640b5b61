import type { Value } from '@/core'

declare module '@/engine/page' {
  interface Answers {
    'mall-user/goods-sort': { id: Value; name: string }
    'mall-user/postage-template': { id: Value; name: string }
    'mall-user/matter-logistics': { id: Value; name: string }
    'mall-user/merchant-pay-money': { price: string }
  }
  interface Events {
    /** A case has moved on, and an order was sent. */
    matterSuccess: undefined
    matterDeliverSuccess: undefined
  }
}
